/*
 * Checks the outcomes of fights and then the referee through short games played with the default
 * formation or a slight change of it. The games lay formations, begin with side 0 and compare the
 * notices and the state afterwards. Helpers place a chosen piece where its first move can meet the
 * one opposite, and pick the first notice of a given type out of a list.
 */
#include "game/board/referee/Referee.h"

#include "game/board/referee/Combat.h"

namespace game {
namespace {

using ::testing::ElementsAre;

TEST(CombatTest, DecidesEveryKindOfFight) {
    struct Fight {
        CHESS_TYPE attacker, defender;
        MOVE_TYPE result;
    };
    // Besides wins, losses and even exchanges the table has two pairs that are no fight, a mine
    // that attacks and an unknown defender; both must give a plain move.
    const Fight fights[] = {
        {CHESS_MARSHAL, CHESS_GENERAL, MOVE_TAKES},  {CHESS_GENERAL, CHESS_MARSHAL, MOVE_LOSES},
        {CHESS_COMPANY, CHESS_COMPANY, MOVE_LEVELS}, {CHESS_PLATOON, CHESS_ENGINEER, MOVE_TAKES},
        {CHESS_BOMB, CHESS_MARSHAL, MOVE_LEVELS},    {CHESS_ENGINEER, CHESS_BOMB, MOVE_LEVELS},
        {CHESS_ENGINEER, CHESS_MINE, MOVE_TAKES},    {CHESS_MARSHAL, CHESS_MINE, MOVE_LOSES},
        {CHESS_BOMB, CHESS_MINE, MOVE_LEVELS},       {CHESS_ENGINEER, CHESS_FLAG, MOVE_TAKES},
        {CHESS_BOMB, CHESS_FLAG, MOVE_LEVELS},       {CHESS_MINE, CHESS_PLATOON, MOVE_PLAIN},
        {CHESS_MARSHAL, CHESS_UNKNOWN, MOVE_PLAIN},
    };
    for (const Fight& f : fights)
        EXPECT_EQ(fight(f.attacker, f.defender), f.result) << int(f.attacker) << " on " << int(f.defender);
}

// The middle of a front row looks at the middle of the opposite one.
Layout withFrontMiddle(CHESS_TYPE type) {
    Layout layout = DefaultLayout;
    auto it = std::ranges::find(layout, type);
    // A swap keeps the number of pieces of each type, so the formation stays complete.
    std::swap(*it, layout[2]);
    return layout;
}
WndCell frontMiddle(SIDE side) {
    // Each cell lies three from the centre at {8, 8}. Sides 0 and 2 face each other along one
    // line, 1 and 3 along the other.
    constexpr WndCell kCells[] = {{11, 8}, {8, 11}, {5, 8}, {8, 5}};
    return kCells[side];
}

template <class T>
const T* find(const Notices& notices) {
    for (const Notice& notice : notices) {
        // The pointer leads into the list, so the list has to outlive it.
        if (auto* found = std::get_if<T>(&notice)) return found;
    }
    return nullptr;
}

TEST(RefereeTest, AFallenMarshalShowsHisFlag) {
    struct Case {
        CHESS_TYPE attacker, defender;
        MOVE_TYPE result;
        bool showsFrom, showsTo;
    };
    // Only the first case fells a marshal, and it fells both. In the second he survives as
    // defender, in the third a general falls, so no flag is shown.
    const Case cases[] = {
        {CHESS_MARSHAL, CHESS_MARSHAL, MOVE_LEVELS, true, true},
        {CHESS_GENERAL, CHESS_MARSHAL, MOVE_LOSES, false, false},
        {CHESS_MARSHAL, CHESS_GENERAL, MOVE_TAKES, false, false},
    };
    for (const Case& c : cases) {
        Referee game(ROOM_DANTIAO_ANQI);
        ASSERT_TRUE(game.lay(0, withFrontMiddle(c.attacker)));
        ASSERT_TRUE(game.lay(2, withFrontMiddle(c.defender)));
        game.begin(0);
        Notices notices = game.move(0, frontMiddle(0), frontMiddle(2));
        auto* move = find<MOVE_RESULT>(notices);
        ASSERT_TRUE(move);
        EXPECT_EQ(move->MoveType, c.result);
        // Sides 1 and 3 are not in this game, so 2 follows 0.
        EXPECT_EQ(move->cCurOrder, 2);
        EXPECT_EQ(move->bShowFromFlag, c.showsFrom);
        EXPECT_EQ(move->bShowToFlag, c.showsTo);
        // The cell of a flag is compared only when it is said to be shown.
        EXPECT_TRUE(!c.showsFrom || move->FlagFrom == game.flagOf(0));
        EXPECT_TRUE(!c.showsTo || move->FlagTo == game.flagOf(2));

        // Of the others' pieces, a player sees no more than that.
        int known = std::ranges::count_if(game.contextFor(0).cells, [](const auto& cell) {
            return cell.side == 2 && cell.type != CHESS_UNKNOWN;
        });
        // The flag is the one piece that may be known, so the count is 1 when it was shown, else
        // 0.
        EXPECT_EQ(known, c.showsTo);
    }
}

TEST(RefereeTest, RefusesWhatTheRulesForbid) {
    Referee game(ROOM_SIGUO_ANQI);
    for (SIDE side : game.sides()) ASSERT_TRUE(game.lay(side, DefaultLayout));
    game.begin(0);
    EXPECT_TRUE(game.move(1, frontMiddle(1), {8, 10}).empty());         // not his turn
    // The same cells as above, now asked for by the side whose turn it is, so only the owner of
    // the piece is wrong.
    EXPECT_TRUE(game.move(0, frontMiddle(1), {8, 10}).empty());         // not his piece
    EXPECT_TRUE(game.move(0, frontMiddle(0), frontMiddle(2)).empty());  // his partner's piece
    EXPECT_TRUE(game.move(0, {16, 9}, {15, 9}).empty());                // out of the headquarters
    EXPECT_TRUE(game.move(0, frontMiddle(0), {200, 8}).empty());        // off the board
    EXPECT_TRUE(game.pass(2, false).empty());
    // None of the refused requests may count as a step.
    EXPECT_EQ(game.steps(), 0);
    // The piece refused above can move when the target is right, so the refusals were not due to a
    // blocked piece.
    EXPECT_FALSE(game.move(0, frontMiddle(0), {8, 8}).empty());

    // Each formation is one swap away from the default, which lay() accepted above, so each has
    // just that swap to be refused for.
    Layout mineInFront = DefaultLayout, flagOutside = DefaultLayout, bombInFront = DefaultLayout;
    std::swap(mineInFront[0], mineInFront[24]);
    std::swap(flagOutside[26], flagOutside[25]);
    std::swap(bombInFront[0], bombInFront[5]);
    EXPECT_FALSE(isAllowed(mineInFront) || isAllowed(flagOutside) || isAllowed(bombInFront));
}

TEST(RefereeTest, OnlyWhoMissesFourTurnsInARowIsTakenForAbsent) {
    constexpr int kThoughtTooLong = 2, kAbsent = 0, kNothing = -1;
    const auto play = [&](std::string_view turns) {  // of side 0: "." missed, "m" with a move
        Referee game(ROOM_SIGUO_ANQI);
        for (SIDE side : game.sides()) game.lay(side, DefaultLayout);
        game.begin(0);
        std::vector<int> told;
        for (const char turn : turns) {
            // The move starts from the front middle, which is empty afterwards, so a string can
            // hold only one "m".
            const Notices notices = turn == 'm' ? game.move(0, frontMiddle(0), {8, 8}) : game.pass(0, true);
            // The others pass of their own accord to bring the turn back to 0. In a string of five
            // they go out in the last round, after the notices of side 0 have been taken.
            for (SIDE other : {1, 2, 3}) game.pass(other, false);
            const auto* timeOut = find<NOTIFY_TIME_OUT>(notices);
            told.push_back(timeOut ? timeOut->tipCount : kNothing);
        }
        return told;
    };
    EXPECT_THAT(play("...."), ElementsAre(kThoughtTooLong, kThoughtTooLong, kThoughtTooLong, kAbsent));
    // Four turns are missed here too, but the move clears the count after the first, and the three
    // that follow do not reach four.
    EXPECT_THAT(play(".m..."),
                ElementsAre(kThoughtTooLong, kNothing, kThoughtTooLong, kThoughtTooLong, kThoughtTooLong));
}

TEST(RefereeTest, PartnersWinTogether) {
    Referee game(ROOM_SIGUO_ANQI);
    for (SIDE side : game.sides()) ASSERT_TRUE(game.lay(side, DefaultLayout));
    game.begin(0);
    // It is side 0's turn, so the turn stays there, and from now on it goes 0, 1, 3.
    game.leave(2, GAME_OVER_ESCAPE);
    Notices notices;
    for (int round = 0; round < Referee::PassesToLose; ++round) {
        // The piece goes to the centre in even rounds and back in odd ones, so side 0 moves
        // without using up passes.
        ASSERT_FALSE(game.move(0, round % 2 ? WndCell{8, 8} : frontMiddle(0),
                               round % 2 ? frontMiddle(0) : WndCell{8, 8})
                         .empty());
        notices = game.pass(1, true);
        // Side 3 skips its last pass: a fifth would put it out as well, and the game must still be
        // running below.
        if (round + 1 < Referee::PassesToLose) game.pass(3, false);
    }
    auto* timeOut = find<NOTIFY_TIME_OUT>(notices);
    ASSERT_TRUE(timeOut);
    EXPECT_EQ(timeOut->passCount, 5);
    // The side that timed out has been removed by then, and 2 left earlier, so 3 is next.
    EXPECT_EQ(timeOut->nextSide, 3);
    EXPECT_EQ(find<NOTIFY_GAME_OVER>(notices)->overType, GAME_OVER_TIMEOUTS);
    EXPECT_EQ(game.piecesOf(1).pieces.size(), 0);
    // Sides 0 and 3 are left and are not partners, so nothing is decided yet.
    ASSERT_TRUE(game.isRunning());

    // Assigning inside the call keeps the list alive for the pointer that find() returns.
    auto* end = find<NOTIFY_GAME_END>(notices = game.leave(3, GAME_OVER_SURRENDER));
    ASSERT_TRUE(end);
    // Side 2 left at the start and still wins, because its partner 0 remained.
    EXPECT_THAT(end->result, ElementsAre(1, 2, 1, 2));
    EXPECT_FALSE(game.isRunning());
}

TEST(RefereeTest, SeventyMovesWithoutAFightAreADraw) {
    Referee game(ROOM_DANTIAO_ANQI);
    game.lay(0, DefaultLayout);
    game.lay(2, DefaultLayout);
    game.begin(0);
    Notices notices;
    for (int move = 1; game.isRunning(); ++move) {
        // Without this bound the loop would run on if the draw failed to come.
        ASSERT_LE(move, 70);
        // Moves 1 and 2 go out, 3 and 4 go home, 5 and 6 go out again, so each side shuttles one
        // piece and the two do not meet.
        bool back = (move - 1) / 2 % 2;
        SIDE side = move % 2 ? 0 : 2;
        WndCell home = side ? WndCell{5, 6} : WndCell{11, 10}, away = side ? WndCell{6, 6} : WndCell{10, 10};
        notices = game.move(side, back ? away : home, back ? home : away);
        // The warning must come with move 65 and with no other.
        ASSERT_EQ(find<SO_MSG_INFO>(notices) != nullptr, move == 65);
    }
    auto* end = find<NOTIFY_GAME_END>(notices);
    ASSERT_TRUE(end);
    EXPECT_EQ(end->endKind, NOTIFY_GAME_END::Drawn);
}

}  // namespace
}  // namespace game
