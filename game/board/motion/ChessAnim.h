// A move as it is drawn: the cells that the piece walks over, and how long all that belongs to it is shown.
//
//     const ChessAnim move(board, result);
//     for (int k = 0; k < move.steps(); ++k) showArrow(move.path[k], move.rotationAtIndex(k));
#pragma once

#include <vector>

#include "game/board/model/ChessLogic.h"

namespace game {

struct ChessAnim {
    static constexpr float StepTime = 0.08f;  // from one cell to the next

    ChessAnim(const ChessLogic& board, MOVE_RESULT move);  // as the board is turned now

    MOVE_RESULT result;
    MOVE_TYPE type;
    Tuple from, to;
    std::vector<Tuple> path;   // both ends included; it may be empty
    std::vector<Tuple> flags;  // to be turned over, for their commanders fell

    int steps() const { return path.empty() ? 0 : int(path.size()) - 1; }
    float rotationAtIndex(int step) const;  // degrees, clockwise from up; 0 where there is no step
    float walkTime() const { return float(steps()) * StepTime; }
    float gap() const;  // seconds until the next player may act
};

}  // namespace game
