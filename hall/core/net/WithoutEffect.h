// What may be asked of a connection, and has no effect.
#pragma once

#include <cstdint>

namespace SorvGame {

// Which of its server's entities a link belongs to. No server names any.
struct ConnectionWithoutEffect {
    std::int16_t GetEntityType() const { return 0; }
    std::int16_t GetEntityID() const { return 0; }
};

}  // namespace SorvGame
