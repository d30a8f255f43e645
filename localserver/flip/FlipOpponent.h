// A simple opponent for the flip variant. He knows no more than any player: takes what pays, runs from what would take
// him, and else turns over another piece or goes towards what he can beat.
//
//     FlipOpponent player(seed);
//     if (auto act = player.choose(game.seen())) ...    // for the chair whose turn it is
#pragma once

#include <random>

#include "game/flip/board/CXGameRule.h"

namespace localserver {

class FlipOpponent {
public:
    struct Act {
        game::stBoardPos from;
        game::FFPath way{};  // none: he turns it over
        game::stBoardPos to{};
    };

    explicit FlipOpponent(unsigned seed) : random_(seed) {}
    std::optional<Act> choose(const game::CXGameRule& game);  // none: he can do nothing

private:
    std::mt19937 random_;
};

}  // namespace localserver
