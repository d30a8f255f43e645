// What may be asked of the session, and has no effect.
#pragma once

#include <cstdint>

#include "game/board/model/Chess.h"

namespace game {

// The others at the table have no numbers but those of their seats, and all have the same face until their picture comes.
struct TableSessionWithoutEffect {
    static int getPlayerOnlinefaceID(int seat) { return seat >= 0 && seat < SideCount ? 39 : 0; }
    static void setUINToIndex(int /*index*/, std::uint32_t /*uin*/) {}
    static int getIndexByUIN(std::uint32_t /*uin*/) { return 0; }
};

}  // namespace game
