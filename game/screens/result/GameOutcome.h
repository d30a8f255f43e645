// What a game has brought, and to whom. The screen after it reads this once: what the models know of the table changes
// while it is open, for players leave and the next game begins.
//
//     const GameOutcome outcome = GameOutcome::Read();
//     if (outcome.result == GameOutcome::Won) celebrate();
#pragma once

#include <vector>

#include "game/board/messages/GameEvents.h"
#include "game/models/MatchModel.h"

namespace game {

struct GameOutcome {
    enum Result { Drawn, Won, Lost };
    enum Flag { FirstWin = 1, ThreeWins = 2 };  // the first of the day; in a row
    struct Player {
        std::uint32_t uin = 0;  // 0: not known
        bool hasLeft = false;
        std::int64_t coins = 0, experience = 0;
    };

    static GameOutcome Read();
    bool has(Flag flag) const { return (flags & flag) != 0; }

    Result result = Drawn;
    bool isFlipVariant = false;
    bool isMatch = false;           // a ranked one
    std::vector<Player> players{};  // by the seats of the drawn table; I am the first

    // --- Mine
    std::int64_t score = 0;        // won or lost
    std::uint64_t flags = 0;       // `Flag`, and from bit 16 on why a loss has cost less
    std::uint32_t scoreSaved = 0;  // how much less
    GameBonuses bonuses{};
    GAME_REWARD reward{};
    MatchStand before{}, after{};  // of the ranked match
};

}  // namespace game
