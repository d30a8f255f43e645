/*
 * Turns a move from the server's cells into the board's and works out from its path the arrows and
 * the time that the drawing takes.
 */
#include "game/board/motion/ChessAnim.h"

namespace game {

ChessAnim::ChessAnim(const ChessLogic& board, MOVE_RESULT move)
    : result(std::move(move)), type(result.MoveType) {
    // The members are filled from result, because move has already been moved from.
    const auto local = [&board](WndCell cell) { return board.GetChessPosLocalByWND(cell); };
    from = local(result.from());
    to = local(result.to());
    for (const WndCell cell : result.path) {
        if (const Tuple point = local(cell); point.onBoard()) path.push_back(point);
    }
    for (const WndCell flag : result.flags()) flags.push_back(local(flag));
}

// Each coordinate falls, stays or grows, giving 0, 1 or 2 as an index. From {10, 5} to {11, 6}
// both grow, hence 135 degrees, down to the right.
float ChessAnim::rotationAtIndex(int step) const {
    static constexpr float kRotations[3][3] = {{-45, 0, 45}, {-90, 0, 90}, {-135, 180, 135}};
    if (step < 0 || step >= steps()) return 0;
    const auto way = [](int a, int b) { return (b > a) - (b < a) + 1; };
    const Tuple a = path[step], b = path[step + 1];
    return kRotations[way(a.j, b.j)][way(a.i, b.i)];
}

// A plain move over 14 cells has 13 steps: 1.04 + 0.5 + 0.5 = 2.04 seconds. A fight with a flag to
// reveal takes 4.74.
float ChessAnim::gap() const {
    constexpr float kShortest = 1, kPause = 0.5f, kFlagTime = 2, kPlainTime = 0.5f, kFightTime = 1.2f;
    if (steps() == 0) return kShortest;
    return walkTime() + kPause + (flags.empty() ? 0 : kFlagTime) +
           (type == MOVE_PLAIN ? kPlainTime : kFightTime);
}

}  // namespace game
