// Shows the moves that the server reports, one at a time: the piece walks its way, arrows mark it, and on its
// arrival the move happens, in the board's ChessLogic as on the screen.
//
//     auto moves = make<MoveAnimation>(*board);
//     board->add(moves);                            // it lives as long as the board
//     board->lockScreen();
//     moves->updateMoveResultMessage(result);
//     after(moves->getMoveAnimationGap(), [board] { board->releaseScreen(); });
//
// No move is ever lost: a new one, or `removeAnimation`, makes the current one happen at once.
#pragma once

#include <array>
#include <functional>
#include <optional>

#include "engine/scene/Node.h"
#include "game/board/motion/ChessAnim.h"

namespace game {

class NewChessBoardLayer;

class MoveAnimation : public engine::Node {
public:
    explicit MoveAnimation(NewChessBoardLayer& board);

    void updateMoveResultMessage(const MOVE_RESULT& result);
    void syncMoveData(const MOVE_RESULT& result);  // it happens at once, without being shown
    void removeAnimation();                        // whatever is left of the current move happens now
    void hurry();                                  // the same, but what has happened already stays to be seen
    void ClearMoveAnimation();                     // what is left of it never happens: the board is laid anew

    float getMoveAnimationGap() const { return move_ ? move_->gap() : 0; }  // of the last move, in seconds
    bool isFinished() const { return finished_; }
    std::function<void()> onFinishedChange = [] {};

    // Whether the last move took the side's flag. If so, it is waved over his arm; tells for how many seconds.
    bool hasTakenFlagOf(SIDE side) const { return flagOf_ == side; }
    float getFlagAnimation(SIDE loser);

private:
    void take(const MOVE_RESULT& result);
    void count(const Chess& mover);
    void carrySigns(const Chess& mover);
    void walk();
    void showArrow(int step);
    void fight();
    void arrive();
    void happen();
    void settle(Tuple cell);
    void playFightSound(const Chess& mover);
    void finish();
    void setFinished(bool finished);

    NewChessBoardLayer& board_;
    ChessLogic& logic_;
    engine::Own<engine::Node> arrows_;
    std::optional<ChessAnim> move_;
    bool pending_ = false;  // the move is yet to happen
    bool finished_ = true;
    std::optional<SIDE> flagOf_;  // whose flag the last move took
    std::array<int, SideCount> killStreak_{};
};

}  // namespace game
