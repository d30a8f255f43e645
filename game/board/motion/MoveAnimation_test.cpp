/*
 * Tests that a reported move ends in the right position, however it is shown, interrupted, skipped
 * or malformed. Moves are built from local cells by the fixture and handed to MoveAnimation; time
 * is then run, and ChessLogic is compared with the sprites by `expectInStep`. Loops over several
 * moves lay all the sides again for each case, since a move changes the shared ChessLogic.
 */
#include "game/board/motion/MotionTest.h"

namespace game {
namespace {

using namespace engine;

const std::vector<Tuple> kStraight = {{8, 11}, {8, 10}, {8, 9}, {8, 8}};
// Points of a path needn't be neighbours: the second step goes from row 10 to row 8.
const std::vector<Tuple> kAcross = {{8, 11}, {8, 10}, {8, 8}, {8, 6}, {8, 5}};

// What a kind of move should leave behind: who stands on the target cell, which sound is heard,
// and which node marks the cell. For a plain move no target lives, as the cell was empty.
struct Kind {
    MOVE_TYPE type;
    bool moverLives, targetLives;
    const char *sound, *mark;
};
constexpr Kind kKinds[] = {
    {MOVE_PLAIN, true, false, "move", "SpriteFlash"},
    {MOVE_TAKES, true, false, "eat", "SpriteSelectEnemy"},
    {MOVE_LOSES, false, true, "killed", "SpriteSelectEnemy"},
    {MOVE_LEVELS, false, false, "bomb", "SpriteSelectEnemy"},
};

TEST_F(MotionTest, MovesTakeTheirTime) {
    struct {
        MOVE_TYPE type;
        std::size_t points;
        bool showsFlag;
        // Fewer than two points give one second, whatever the type or the flag: the capture with
        // one point gets 1, not the longer time of a fight. A type that isn't known is still given
        // a time.
        float seconds;
    } const cases[] = {{MOVE_PLAIN, 4, false, 1.24f},  {MOVE_TAKES, 4, true, 3.94f},
                       {MOVE_LEVELS, 2, false, 1.78f}, {MOVE_TAKES, 1, true, 1},
                       {MOVE_PLAIN, 0, false, 1},      {MOVE_TYPE(5), 4, false, 1.94f}};
    lay();
    EXPECT_EQ(moves->getMoveAnimationGap(), 0);
    for (const auto& c : cases) {
        MOVE_RESULT move = result(c.type, kStraight);
        // Only the path is cut; the start and the end of the move stay as they were.
        move.path.resize(c.points);
        move.bShowToFlag = c.showsFlag;
        EXPECT_NEAR(ChessAnim(logic, move).gap(), c.seconds, 1e-4) << c.type << ", " << c.points << " points";
    }
}

TEST_F(MotionTest, ArrowsPointAlongTheWay) {
    const Tuple way[] = {{8, 8}, {8, 7}, {7, 6}, {6, 6}, {5, 7}, {5, 8}, {6, 9}, {7, 9}, {8, 8}, {8, 8}};
    // Towards lower rows is 0, and turning towards lower columns goes negative: {8, 7} to {7, 6}
    // gives -45. The last two entries have no direction, one staying on its cell and the other
    // starting from the last point, and both give 0.
    constexpr float kRotations[] = {0, -45, -90, -135, 180, 135, 90, 45, 0, 0};
    const ChessAnim move(logic, result(MOVE_PLAIN, {std::begin(way), std::end(way)}));
    for (int step = 0; step < 10; ++step) EXPECT_EQ(move.rotationAtIndex(step), kRotations[step]) << step;
}

TEST_F(MotionTest, EveryKindOfMoveHappens) {
    for (const Kind& kind : kKinds) {
        SCOPED_TRACE(kind.type);
        for (int side = 0; side < SideCount; ++side) logic.SetGameChess(side, Laid::Open);
        lay();
        sounds.effects.clear();
        const Tuple to = kind.type == MOVE_PLAIN ? Tuple{8, 8} : Theirs;
        // Pieces are followed by index, so the check below tells the mover from the piece that it
        // met. For a plain move `target` is empty.
        const auto mover = logic.GetChessIndex(Mine), target = logic.GetChessIndex(to);

        moves->updateMoveResultMessage(result(kind.type, kind.type == MOVE_PLAIN ? kStraight : kAcross));
        EXPECT_FALSE(moves->isFinished());
        seconds(0.2f);
        EXPECT_EQ(logic.GetChessIndex(Mine), mover) << "it is on its way";
        // Runs exactly up to the gap, which is the time callers wait before going on: by then the
        // move must have happened.
        seconds(moves->getMoveAnimationGap() - 0.2f);

        EXPECT_TRUE(moves->isFinished());
        EXPECT_EQ(logic.GetChessIndex(Mine), std::nullopt);
        EXPECT_EQ(logic.GetChessIndex(to), kind.moverLives    ? mover
                                           : kind.targetLives ? target
                                                              : std::nullopt);
        expectInStep();
        EXPECT_EQ(heard(kind.sound), 1);
        const Node* mark = board->boardNode().findIfAny(kind.mark);
        EXPECT_TRUE(mark->visible());
        EXPECT_EQ(mark->position(), convertIndexToPixel(to));
    }
}

// A new move may come at any moment of the last one, also between its fight and its arrival.
TEST_F(MotionTest, NoMoveIsLost) {
    for (const Kind& kind : kKinds) {
        // Four kinds with twenty moments each; at 0 the second move comes before a single frame
        // has run.
        for (int frame = 0; frame < 20; ++frame) {
            SCOPED_TRACE(testing::Message() << "type " << kind.type << ", frame " << frame);
            for (int side = 0; side < SideCount; ++side) logic.SetGameChess(side, Laid::Open);
            lay();
            const auto mover = logic.GetChessIndex(Mine), other = logic.GetChessIndex({9, 11});
            const bool plain = kind.type == MOVE_PLAIN;
            moves->updateMoveResultMessage(result(kind.type, plain ? kStraight : kAcross));
            frames(frame);
            // Through the cell that the first one left.
            moves->updateMoveResultMessage(result(MOVE_PLAIN, {{9, 11}, {8, 11}, {8, 10}}));
            // Checked before any more time runs: taking up the second move must itself have
            // completed the first. The index is found there only if the mover survives.
            EXPECT_EQ(logic.GetChessIndex(plain ? Tuple{8, 8} : Theirs) == mover, kind.moverLives);
            seconds(1.5f);
            EXPECT_EQ(logic.GetChessIndex({8, 10}), other);
            EXPECT_EQ(logic.GetChessIndex({9, 11}), std::nullopt);
            expectInStep();
            // Stops at the first combination that fails, rather than repeating the same failure
            // for the rest of the eighty.
            if (HasFailure()) return;
        }
    }
}

TEST_F(MotionTest, MovesHappenWithoutBeingShown) {
    lay();
    moves->updateMoveResultMessage(result(MOVE_PLAIN, kStraight));
    // Starts where the first move, still on its way, is to end, so it can happen only if that one
    // is applied first.
    MOVE_RESULT second = result(MOVE_LOSES, {{8, 8}, {8, 6}, {8, 5}});
    second.bShowFromFlag = true;
    second.FlagFrom = wnd({7, 16});
    logic.GetChess({7, 16})->type = CHESS_UNKNOWN;
    moves->syncMoveData(second);
    EXPECT_EQ(logic.GetChess({8, 8}), nullptr);
    EXPECT_EQ(logic.GetChess({7, 16})->type, CHESS_FLAG);
    // A move that isn't shown leaves nothing to wait for.
    EXPECT_EQ(moves->getMoveAnimationGap(), 0);
    expectInStep();

    // The whole position is about to be laid anew, so this one must not happen.
    moves->updateMoveResultMessage(result(MOVE_PLAIN, {{9, 11}, {8, 11}, {8, 10}}));
    // Lets the piece leave its cell, so that `expectInStep` also proves that its sprite was put
    // back.
    frames(3);
    moves->ClearMoveAnimation();
    seconds(1);
    EXPECT_NE(logic.GetChess({9, 11}), nullptr);
    expectInStep();
}

TEST_F(MotionTest, OddMovesDoNoHarm) {
    // The move keeps its start and end when its path is cut, so it can still happen with no points
    // at all.
    const auto shortened = [&](std::size_t points) {
        MOVE_RESULT move = result(MOVE_PLAIN, kStraight);
        move.path.resize(points);
        return move;
    };
    MOVE_RESULT lost = result(MOVE_TAKES, kAcross);
    lost.xTo = lost.yTo = 200;
    struct {
        const char* what;
        MOVE_RESULT move;
        bool happens;
    } const cases[] = {
        {"no path", shortened(0), true},
        {"one point", shortened(1), true},
        {"nobody there", result(MOVE_TAKES, {{8, 8}, {8, 6}, {8, 5}}), false},
        {"an unknown type", result(MOVE_TYPE(6), kStraight), false},
        {"off the board", lost, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        for (int side = 0; side < SideCount; ++side) logic.SetGameChess(side, Laid::Open);
        lay();
        moves->updateMoveResultMessage(c.move);
        seconds(2);
        EXPECT_TRUE(moves->isFinished());
        // A move that is refused leaves the piece on its cell, and yet nothing remains unfinished.
        EXPECT_EQ(logic.GetChess(Mine) == nullptr, c.happens);
        EXPECT_NE(logic.GetChess(Theirs), nullptr);
        expectInStep();
    }
}

TEST_F(MotionTest, MovesHappenWithoutAnyFile) {
    const NoFiles missing;
    for (const Kind& kind : kKinds) {
        for (int side = 0; side < SideCount; ++side) logic.SetGameChess(side, Laid::Open);
        lay();
        // Here even the plain move goes to the occupied cell, so afterwards that cell is empty
        // only when both pieces fall.
        MOVE_RESULT move = result(kind.type, kAcross);
        move.bShowToFlag = true;
        move.FlagTo = wnd({9, 0});
        moves->updateMoveResultMessage(move);
        seconds(1);
        EXPECT_EQ(logic.GetChess(Mine), nullptr);
        EXPECT_EQ(logic.GetChess(Theirs) != nullptr, kind.type != MOVE_LEVELS);
    }
}

TEST_F(MotionTest, MarksFollowTheirPieces) {
    struct {
        MOVE_TYPE type;
        // The marks expected in order: first 0 for the cell left, then the one for the target
        // cell. A mover that loses sends no second one.
        std::vector<int> marks;
    } const cases[] = {{MOVE_PLAIN, {0, 5}}, {MOVE_TAKES, {0, 5}}, {MOVE_LOSES, {0}}, {MOVE_LEVELS, {0, 0}}};
    for (const auto& c : cases) {
        for (int side = 0; side < SideCount; ++side) logic.SetGameChess(side, Laid::Open);
        lay();
        table.marks.clear();
        logic.SetChessSign(Mine, 5);
        moves->updateMoveResultMessage(result(c.type, kAcross));
        // No time is run: the marks are sent as soon as the move is taken up, not on arrival.
        ASSERT_EQ(table.marks.size(), c.marks.size()) << c.type;
        EXPECT_EQ(table.marks[0], std::pair(Mine, 0));
        if (c.marks.size() > 1) {
            EXPECT_EQ(table.marks[1], std::pair(Theirs, c.marks[1]));
        }
    }
    table.marks.clear();
    table.tutorial = true;
    lay();
    moves->updateMoveResultMessage(result(MOVE_PLAIN, {{9, 11}, {9, 10}}));
    EXPECT_TRUE(table.marks.empty());
}

// The replay's step buttons can be pressed while nothing moves.
TEST_F(MotionTest, ReplayHearsOfEachChange) {
    lay(nullptr);
    std::string told;
    moves->onFinishedChange = [&] { told += moves->isFinished() ? "rests " : "moves "; };
    moves->updateMoveResultMessage(result(MOVE_PLAIN, kStraight));
    seconds(1);
    moves->updateMoveResultMessage(result(MOVE_LOSES, {{8, 8}, {8, 6}, {8, 5}}));
    frames(1);
    moves->removeAnimation();
    // The first move ends by itself and the second is cut short, and each is told once as a start
    // and once as a rest. Clearing away the finished first move adds nothing.
    EXPECT_EQ(told, "moves rests moves rests ");
    EXPECT_TRUE(table.marks.empty());
    expectInStep();
}

}  // namespace
}  // namespace game
