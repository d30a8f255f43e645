/*
 * Runs both animations on a laid board and checks visibility and the number of board nodes as time
 * passes. That number shows whether covers and copies have been cleared away.
 */
#include "game/board/motion/SeatAnimation.h"

#include "game/board/motion/MotionTest.h"

namespace game {
namespace {

using namespace engine;

TEST_F(MotionTest, FormationTurnsOverFromTheBack) {
    lay();
    const auto before = board->boardNode().children().size();
    for (int seat = 0; seat < SideCount; ++seat) {
        initChessSpriteForStart(*board, seat);
        const ChessSprite& front = *board->chessSprite(seat * ChessPerSeat);
        const ChessSprite& back = *board->chessSprite(seat * ChessPerSeat + 24);
        EXPECT_FALSE(back.visible()) << "covered";
        // The back line is done after 0.075 + 0.3 = 0.375 s, the front one, sixth in turn, after
        // 0.75 s. So 0.5 s lies between them and 0.85 s after both.
        seconds(0.5f);
        EXPECT_TRUE(back.visible());
        EXPECT_FALSE(front.visible());
        seconds(0.35f);
        EXPECT_TRUE(front.visible());
        EXPECT_EQ(board->boardNode().children().size(), before);
    }
    expectInStep();
    initChessSpriteForStart(*board, 4);
    initChessSpriteForStart(*board, -1);
}

TEST_F(MotionTest, PiecesLeaveWithAShine) {
    logic.SetGameChess(3, Laid::FaceDown);
    lay();
    const auto onBoard = [&] { return board->boardNode().children().size(); };
    const auto before = onBoard();
    updateChessSprite(*board, 0);
    EXPECT_EQ(board->chessSprite(0), nullptr);
    EXPECT_EQ(onBoard(), before) << "a copy shines in its place";
    seconds(1);
    EXPECT_EQ(onBoard(), before - 1);

    // Piece 0 is gone already, so this call changes nothing and the count below drops by one, not
    // two.
    updateChessSprite(*board, 0);
    updateChessSprite(*board, ChessPerSeat);
    EXPECT_EQ(board->chessSprite(ChessPerSeat), nullptr);
    EXPECT_EQ(onBoard(), before - 2) << "face-down, so at once";

    const NoFiles missing;
    updateChessSprite(*board, 1);
    EXPECT_EQ(onBoard(), before - 3) << "without the shine as well";
}

}  // namespace
}  // namespace game
