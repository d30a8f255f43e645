/*
 * Plays captures, level fights and the taking of flags on a laid board, then looks for what they
 * leave among the board's nodes and the sounds. The moves go through MoveAnimation, so its
 * counting and timing are tested along with the drawing; the test of the waved flag calls the free
 * functions directly. Effects come and go with time, so the checks depend on the seconds run
 * before them.
 */
#include "game/board/motion/CombatEffects.h"

#include "engine/ui/Ui.h"
#include "game/board/motion/MotionTest.h"

namespace game {
namespace {

using namespace engine;

struct EffectTest : MotionTest {
    static constexpr Tuple MyFlag{7, 16}, TheirFlag{9, 0};

    std::string killsShown() const { return textOf(find(board, "TextNum")); }
};

TEST_F(EffectTest, CapturesInARowAreCounted) {
    table.heads[0] = make<Node>();
    table.heads[0]->setPosition({300, 100});
    lay();
    const Tuple theirs[] = {{8, 5}, {8, 4}, {9, 3}, {8, 2}};
    Tuple at = Mine;
    for (int kills = 1; kills <= 4; ++kills) {
        const Tuple to = theirs[kills - 1];
        MOVE_RESULT move = result(MOVE_TAKES, {at, to});
        move.cCurOrder = 3;  // the player between is out of the game
        moves->updateMoveResultMessage(move);
        seconds(0.2f);
        // The first capture shows no number. From the second on the number is the streak itself,
        // so the fourth move reads "4".
        EXPECT_EQ(killsShown(), kills < 2 ? "" : std::to_string(kills));
        if (kills == 2) {
            EXPECT_EQ(find(board, "s_1_1")->parent()->position(), (Vec2{260, 100}));
        }
        // The sounds are not cleared within the loop, so this also proves that the cheer came
        // once, at the fourth capture, and not before.
        EXPECT_EQ(heard("huanhu"), kills == 4);
        seconds(2);
        EXPECT_EQ(killsShown(), "") << "it goes by itself";
        // The capturing piece now stands on the cell it took, and the next move must start there.
        at = to;
    }
    moves->updateMoveResultMessage(result(MOVE_PLAIN, {at, {8, 5}}));
    seconds(1);
    moves->updateMoveResultMessage(result(MOVE_TAKES, {{8, 5}, {7, 5}}));
    seconds(0.2f);
    EXPECT_EQ(killsShown(), "") << "a plain move ends the row";

    table.heads[0] = nullptr;
    // This is the second capture since the plain move, so a number would be due if there were a
    // head.
    moves->updateMoveResultMessage(result(MOVE_TAKES, {{7, 5}, {6, 5}}));
    seconds(0.2f);
    EXPECT_EQ(killsShown(), "") << "there is no head to show it at";
}

TEST_F(EffectTest, FallenCommandersShowTheirFlags) {
    lay();
    // The faces are hidden first, so that finding CHESS_FLAG later can only come from the move.
    for (const Tuple flag : {MyFlag, TheirFlag}) logic.GetChess(flag)->type = CHESS_UNKNOWN;
    // A bomb as the mover, together with shown flags, selects the delayed "bomb40" sound in place
    // of "bomb".
    logic.GetChess(Mine)->type = CHESS_BOMB;
    board->chessSprite(TheirFlag)->addSign(3);
    const auto before = board->boardNode().children().size();
    MOVE_RESULT move = result(MOVE_LEVELS, {Mine, Theirs});
    move.bShowFromFlag = move.bShowToFlag = true;
    move.FlagFrom = wnd(MyFlag);
    move.FlagTo = wnd(TheirFlag);
    moves->updateMoveResultMessage(move);
    seconds(0.3f);
    for (const Tuple flag : {MyFlag, TheirFlag}) {
        EXPECT_EQ(logic.GetChess(flag)->type, CHESS_FLAG);
        EXPECT_EQ(board->chessSprite(flag)->GetChessSpriteName(), chessFace(CHESS_FLAG));
    }
    // Two flags are turned over, but the sound is played once for both.
    EXPECT_EQ(heard("showflag"), 1);
    EXPECT_EQ(heard("bomb40"), 0);
    seconds(0.5f);
    EXPECT_EQ(heard("bomb40"), 1);
    EXPECT_EQ(heard("bomb"), 0);

    seconds(4);
    EXPECT_EQ(board->boardNode().children().size(), before - 2) << "the effects are gone, and the two pieces";
}

TEST_F(EffectTest, TakenFlagIsWaved) {
    lay();
    struct {
        SIDE loser;
        Vec2 at;
        const char* sound;
    } const cases[] = {
        {0, convertIndexToPixel({13, 8}), "flag"},
        {MySide, convertIndexToPixel({8, 13}), "beFlag"},
        {2, convertIndexToPixel({3, 8}), "flag"},
        {3, convertIndexToPixel({8, 3}) - Vec2{0, 60}, "flag"},
    };
    for (const auto& c : cases) {
        sounds.effects.clear();
        getFlagAnimation(*board, c.loser);
        EXPECT_EQ(heard(c.sound), 1);
        for (const int tag : {1001, 1002}) {
            const Node* shown = board->boardNode().childByTag(tag);
            ASSERT_NE(shown, nullptr);
            EXPECT_EQ(shown->position(), c.at);
        }
        ClearFlagAnimation(*board);
        EXPECT_EQ(board->boardNode().childByTag(1001), nullptr);
    }
    // The returned seconds are the whole life of the effect: just after them it has gone without
    // ClearFlagAnimation.
    seconds(getFlagAnimation(*board, 0) + 0.1f);
    EXPECT_EQ(board->boardNode().childByTag(1002), nullptr);
}

// Who is out for another reason has lost no flag, though the last move ended in his arm.
TEST_F(EffectTest, OnlyATakenFlagIsWaved) {
    struct {
        Tuple target;
        SIDE out;
        bool waves;
    } const cases[] = {{TheirFlag, 3, true}, {TheirFlag, 0, false}, {{8, 1}, 3, false}};
    for (const auto& c : cases) {
        for (int side = 0; side < SideCount; ++side) logic.SetGameChess(side, Laid::Open);
        lay();
        moves->updateMoveResultMessage(result(MOVE_TAKES, {Mine, c.target}));
        // Completes the capture at once. Whose flag it took is still known afterwards, until the
        // next move is taken up.
        moves->removeAnimation();
        EXPECT_EQ(moves->getFlagAnimation(c.out) > 0, c.waves);
        EXPECT_EQ(board->boardNode().childByTag(1002) != nullptr, c.waves);
    }
}

}  // namespace
}  // namespace game
