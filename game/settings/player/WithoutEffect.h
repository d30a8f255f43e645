// What may be asked of the session, and has no effect.
#pragma once

#include <cstdint>

namespace game {

// The others at the table have no numbers but those of their seats.
struct TableSessionWithoutEffect {
    static void setUINToIndex(int /*index*/, std::uint32_t /*uin*/) {}
    static int getIndexByUIN(std::uint32_t /*uin*/) { return 0; }
};

}  // namespace game
