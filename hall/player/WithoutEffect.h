// What may be asked about the player's details, and has no effect.
#pragma once

namespace SorvGame {

struct PlayerDetailWithoutEffect {
    void Reset() {}  // what is known of the player outlives his logout
};

}  // namespace SorvGame
