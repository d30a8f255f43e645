// The script of the flip variant's tutorial: what is done on the board, and what the learner reads and touches meanwhile.
// He plays blue, from below.
#pragma once

#include <span>

#include "game/flip/board/FFChess.h"

namespace game {

// Turns over the piece on `from`, or moves it. The learner and his opponent take turns.
struct FFTutorAction {
    stBoardPos from;
    std::optional<stBoardPos> to{};
    eChessSide side{};
    eChessType type{};
};

struct FFTutorStep {
    enum Act { Nothing, BeginGame, Play, Choose, ResolveSides, Celebrate };

    const char* tip = nullptr;  // its node; none: the one before stays; empty: there is nothing to read
    Act act = Nothing;
    int action = 0;    // that this step is about, counted from 1
    float seconds = 0;  // until the next step; none: a touch leads on
};

std::span<const FFTutorAction> ffTutorActions();
std::span<const FFTutorStep> ffTutorSteps();  // by their numbers; the first two are the welcome's

}  // namespace game
