/*
 * Checks the board's shape, the verdicts, the ways and the bookkeeping of a running game. Most
 * cases start from the fixture's empty board, place pieces with put() and ask the rule directly;
 * put() bypasses OpenChess(), so it leaves no step, counter or turn behind. Numbers of cells,
 * links and moves are fixed totals that follow from the map, so a change to the map or to the
 * movement rules shows up in them.
 */
#include "game/flip/board/CXGameRule.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <map>

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

stChessNode open(eChessSide side, eChessType type) {
    return {.bExist = true, .bOpen = true, .nSide = side, .nType = type};
}

// An empty board on which red is to move.
struct CXGameRuleTest : testing::Test {
    CXGameRuleTest() {
        rule.InitChessBoard();
        // Drops the face-down pieces just laid, so that a test sees only what it places.
        rule.m_astChessNode = {};
        rule.StartGame(0);
        rule.ResolveSides({FF_SIDE_RED, FF_SIDE_BLUE});
    }
    void put(stBoardPos cell, eChessType type, eChessSide side = FF_SIDE_RED) {
        rule.at(cell) = open(side, type);
    }
    // The result is handed in rather than asked of ChessNodeVS(), and MoveChess() doesn't check
    // it; a test may therefore apply any outcome, even out of turn.
    bool move(stBoardPos from, stBoardPos to, eChessNodeVSResult result = FF_VS_WIN) {
        return rule.MoveChess({.stepType = FF_STEP_MOVE,
                               .result = result,
                               .from = from,
                               .to = to,
                               .fromNode = rule.at(from),
                               .toNode = rule.at(to)});
    }
    CXGameRule rule;
};

TEST(FFBoardMapTest, HasTheKnownNumbersOfCellsAndLinks) {
    std::map<eMapNodeType, int> types;
    int straight = 0, diagonal = 0, rails = 0;
    for (const stBoardPos cell : FFCells) {
        ++types[ffBoardMap().at(cell).type];
        for (int d = 0; d < FFDirections; ++d) {
            const auto next = ffBoardMap().step(cell, eDirection(d));
            if (!next) continue;
            // Odd directions are the diagonals.
            ++(d % 2 ? diagonal : straight);
            rails += ffBoardMap().isRailway(cell) && ffBoardMap().isRailway(*next);
        }
    }
    EXPECT_EQ(types[FF_NODE_RAILWAY], 32);
    EXPECT_EQ(types[FF_NODE_ROAD], 14);
    EXPECT_EQ(types[FF_NODE_CAMP], 10);
    EXPECT_EQ(types[FF_NODE_HEADQUARTERS], 4);
    // Each link is met from both its ends, hence the 2. Rows give 12 * 4 = 48 and columns 5 * 11 =
    // 55, less the 2 cut between the halves: 101.
    EXPECT_EQ(straight, 2 * 101);
    // In each half 5 camps have 4 diagonals each, and the middle camp shares its 4 with the
    // others: 20 - 4 = 16.
    EXPECT_EQ(diagonal, 2 * 32);
    // The two side columns give 9 each, the four full rows 4 each, and the middle bridge 1: 18 +
    // 16 + 1.
    EXPECT_EQ(rails, 2 * 35);
}

TEST_F(CXGameRuleTest, APieceAloneHasTheKnownNumberOfMoves) {
    std::size_t longest = 0;
    // Links that are not rail give 2 * (101 + 32 - 35) = 196 moves to either kind. An engineer
    // adds 32 * 31 = 992 on the railway, 1188 in all. A brigade adds only straight runs: 2 * 90 in
    // the side columns, 4 * 20 in the rows and 2 over the middle bridge, 458 in all.
    for (auto [type, expected] : {std::pair{FF_CHESS_BRIGADE, 458}, std::pair{FF_CHESS_ENGINEER, 1188}}) {
        int moves = 0;
        for (const stBoardPos from : FFCells) {
            rule.m_astChessNode = {};
            put(from, type);
            const auto reachable = rule.GetAllCanMovePos(from);
            moves += int(reachable.size());
            for (const stBoardPos to : FFCells) {
                const auto path = rule.CanMoveChess(from, to);
                // The list and the single query must agree for every pair, from itself included,
                // where both say no.
                ASSERT_EQ(path.has_value(), std::ranges::count(reachable, to) == 1);
                if (!path) continue;
                // A way that the search finds must also pass the check of a given way.
                ASSERT_TRUE(rule.CanMoveChess(from, to, *path));
                longest = std::max(longest, path->size());
            }
        }
        EXPECT_EQ(moves, expected) << "type " << type;
    }
    // For instance from {2, 1} to {2, 10}: 2 steps to the side, 9 down and 2 back.
    EXPECT_EQ(longest, 13);
}

TEST_F(CXGameRuleTest, WhoMeetsWhom) {
    struct Rules {
        bool noBombOnFlag = false, lowestClearsMine = false, lowestTakesFlag = false;
    };
    struct Encounter {
        eChessType attacker, target;
        eChessNodeVSResult result;
        int minesGone = 0;      // of the target's colour
        bool isLowest = false;  // the attacker, of all that are left
        Rules rules = {};
    };
    constexpr Rules kNoBombOnFlag{.noBombOnFlag = true}, kLowestClearsMine{.lowestClearsMine = true},
        kLowestTakesFlag{.lowestTakesFlag = true}, kStrict{true, true, true};
    // The flag is tried with 2 and with 3 of its 3 mines gone, as the rule turns on the last one.
    const Encounter encounters[] = {
        {FF_CHESS_COMPANY, FF_CHESS_PLATOON, FF_VS_WIN},
        {FF_CHESS_PLATOON, FF_CHESS_COMPANY, FF_VS_FORBIDDEN},
        {FF_CHESS_MARSHAL, FF_CHESS_MARSHAL, FF_VS_BOTH_DIE},
        {FF_CHESS_BOMB, FF_CHESS_ENGINEER, FF_VS_BOTH_DIE},
        {FF_CHESS_ENGINEER, FF_CHESS_BOMB, FF_VS_BOTH_DIE},
        {FF_CHESS_MINE, FF_CHESS_ENGINEER, FF_VS_FORBIDDEN},
        {FF_CHESS_FLAG, FF_CHESS_ENGINEER, FF_VS_FORBIDDEN},

        {FF_CHESS_ENGINEER, FF_CHESS_MINE, FF_VS_WIN},
        {FF_CHESS_BOMB, FF_CHESS_MINE, FF_VS_BOTH_DIE},
        {FF_CHESS_MARSHAL, FF_CHESS_MINE, FF_VS_FORBIDDEN, 0, true},
        {FF_CHESS_MARSHAL, FF_CHESS_MINE, FF_VS_FORBIDDEN, 0, false, kLowestClearsMine},
        {FF_CHESS_MARSHAL, FF_CHESS_MINE, FF_VS_BOTH_DIE, 0, true, kLowestClearsMine},
        {FF_CHESS_ENGINEER, FF_CHESS_MINE, FF_VS_WIN, 0, true, kLowestClearsMine},

        {FF_CHESS_MARSHAL, FF_CHESS_FLAG, FF_VS_FORBIDDEN, 2},
        {FF_CHESS_BOMB, FF_CHESS_FLAG, FF_VS_LOSE, 2},
        {FF_CHESS_BOMB, FF_CHESS_FLAG, FF_VS_FORBIDDEN, 2, false, kNoBombOnFlag},
        {FF_CHESS_MARSHAL, FF_CHESS_FLAG, FF_VS_WIN, 3},
        {FF_CHESS_BOMB, FF_CHESS_FLAG, FF_VS_BOTH_DIE, 3},
        {FF_CHESS_BOMB, FF_CHESS_FLAG, FF_VS_BOTH_DIE, 3, false, kNoBombOnFlag},
        {FF_CHESS_MARSHAL, FF_CHESS_FLAG, FF_VS_FORBIDDEN, 3, false, kLowestTakesFlag},
        {FF_CHESS_MARSHAL, FF_CHESS_FLAG, FF_VS_WIN, 3, true, kLowestTakesFlag},
        {FF_CHESS_BOMB, FF_CHESS_FLAG, FF_VS_LOSE, 3, false, kLowestTakesFlag},
        {FF_CHESS_BOMB, FF_CHESS_FLAG, FF_VS_FORBIDDEN, 3, false, kStrict},
        {FF_CHESS_BOMB, FF_CHESS_FLAG, FF_VS_BOTH_DIE, 3, true, kStrict},
    };
    for (const Encounter& e : encounters) {
        rule.m_stSetting = {.nForbidBombOnFlag = e.rules.noBombOnFlag,
                            .nLowestClearsMine = e.rules.lowestClearsMine,
                            .nLowestTakesFlag = e.rules.lowestTakesFlag};
        // Cleared each round, or the losses of one encounter would carry over into the next.
        rule.m_ucDeadCount = {};
        rule.m_ucDeadCount[FF_SIDE_BLUE][FF_CHESS_MINE] = std::uint8_t(e.minesGone);
        // A bomb is the lowest only when everything up to the marshal is gone; any other kind
        // needs only those below it gone.
        const int lower = e.attacker == FF_CHESS_BOMB ? FF_CHESS_MARSHAL + 1 : e.attacker;
        for (int type = 0; e.isLowest && type < lower; ++type)
            rule.m_ucDeadCount[FF_SIDE_RED][type] = CXGameRule::m_ucChessCount[type];
        // Neither cell is a camp, which would forbid every attack.
        put({0, 0}, e.attacker);
        put({1, 0}, e.target, FF_SIDE_BLUE);
        EXPECT_EQ(rule.ChessNodeVS({0, 0}, {1, 0}), e.result)
            << "encounter " << &e - encounters << ": " << int(e.attacker) << " against " << int(e.target);
    }
}

// The marshal's three links from {0, 2} lead to a face-down piece, a friend and an enemy in a
// camp, so each reason to refuse is met once.
TEST_F(CXGameRuleTest, FaceDownPiecesFriendsAndCampsAreSafe) {
    put({0, 2}, FF_CHESS_MARSHAL);
    put({0, 3}, FF_CHESS_ENGINEER);
    put({1, 2}, FF_CHESS_ENGINEER, FF_SIDE_BLUE);  // in a camp
    rule.at({0, 1}) = FFFaceDown;
    EXPECT_THAT(rule.GetAllCanMovePos({0, 2}), IsEmpty());

    // The same camp can be entered once it is empty.
    rule.at({1, 2}) = {};
    EXPECT_THAT(rule.GetAllCanMovePos({0, 2}), ElementsAre(stBoardPos{1, 2}));
}

TEST_F(CXGameRuleTest, OnlyEngineersTurnOnTheRailway) {
    put({0, 3}, FF_CHESS_GENERAL);
    put({0, 8}, FF_CHESS_PLATOON, FF_SIDE_BLUE);
    EXPECT_THAT(rule.CanMoveChess({0, 3}, {0, 8}).value_or(FFPath{}), FFPath(5, FF_DIR_DOWN));
    EXPECT_FALSE(rule.CanMoveChess({0, 3}, {0, 9})) << "through a piece";
    EXPECT_FALSE(rule.CanMoveChess({0, 3}, {1, 1})) << "round a corner";
    // The way round the corner at {0, 1}: refused to the general, and the very one the search
    // finds for an engineer.
    const FFPath corner = {FF_DIR_UP, FF_DIR_UP, FF_DIR_RIGHT};
    EXPECT_FALSE(rule.CanMoveChess({0, 3}, {1, 1}, corner));

    put({0, 3}, FF_CHESS_ENGINEER);
    EXPECT_EQ(rule.CanMoveChess({0, 3}, {1, 1}), corner);
    EXPECT_TRUE(rule.CanMoveChess({0, 3}, {1, 1}, corner));
    put({0, 1}, FF_CHESS_MINE);
    EXPECT_FALSE(rule.CanMoveChess({0, 3}, {1, 1}, corner)) << "through a piece";
    // With the corner blocked and a piece on {0, 8}, the way runs 2 down, 4 across row 5, 4 up the
    // far side and 3 back.
    EXPECT_EQ(rule.CanMoveChess({0, 3}, {1, 1})->size(), 13) << "the other way round";

    put({1, 5}, FF_CHESS_ENGINEER);
    // No link joins these two neighbours; the way goes sideways, across and back.
    EXPECT_EQ(rule.CanMoveChess({1, 5}, {1, 6})->size(), 3) << "over the nearest bridge";
}

TEST_F(CXGameRuleTest, AGameIsKept) {
    rule.InitChessBoard();
    // The fixture had already resolved the sides; this sets the state back to flipping and lets
    // chair 1 begin.
    rule.StartGame(1);
    // 60 cells less the 10 camps, which start empty.
    EXPECT_EQ(std::ranges::count(FFCells, true, [&](stBoardPos cell) { return rule.CanOpenChess(cell); }),
              50);
    EXPECT_FALSE(rule.CanOpenChess({5, 0}));
    EXPECT_TRUE(rule.OpenChess({0, 0}, FF_SIDE_RED, FF_CHESS_BOMB));
    EXPECT_TRUE(rule.OpenChess({1, 0}, FF_SIDE_BLUE, FF_CHESS_MINE));
    EXPECT_FALSE(rule.CanSelectChess({1, 0})) << "nobody has a colour yet";
    EXPECT_FALSE(rule.CanOpenChess({0, 0}));

    rule.ResolveSides({FF_SIDE_BLUE, FF_SIDE_RED});
    // Two openings have brought the turn back to chair 1, which has just been given red.
    EXPECT_EQ(rule.sideToMove(), FF_SIDE_RED);
    EXPECT_TRUE(rule.CanSelectChess({0, 0}));
    EXPECT_TRUE(move({0, 0}, {1, 0}, FF_VS_BOTH_DIE));
    // Both pieces were counted when opened, and their deaths take them out again.
    EXPECT_EQ(rule.m_ucOpenCount, CXGameRule::Counts{});
    EXPECT_EQ(rule.m_ucDeadCount[FF_SIDE_RED][FF_CHESS_BOMB], 1);
    EXPECT_EQ(rule.minesLeft(FF_SIDE_BLUE), 2);
    EXPECT_EQ(rule.at({1, 0}), stChessNode{});

    EXPECT_TRUE(rule.Timeout());
    // Chair 1 opened and moved, chair 0 opened and timed out.
    EXPECT_EQ(rule.m_nTurnCount, (std::array<std::int32_t, 2>{2, 2}));
    rule.EndGame();
    EXPECT_FALSE(rule.Timeout());
    EXPECT_FALSE(rule.Pass());
    // Two openings, a move, a timeout and the pass. The timeout after the end left no step, the
    // pass did, and neither moved the turn.
    EXPECT_EQ(rule.m_vecChessStep.size(), 5);
    EXPECT_EQ(rule.m_ucCurChair, 1);
}

// As it may be after a lost message.
TEST_F(CXGameRuleTest, CountersStayWithinWhatThereIs) {
    put({0, 0}, FF_CHESS_MARSHAL);
    for (int k = 0; k < 3; ++k) {
        // Placed without OpenChess(), so the open count is already 0 when the general dies. Three
        // deaths of a kind with one piece must still leave the dead count at 1.
        put({1, 0}, FF_CHESS_GENERAL, FF_SIDE_BLUE);
        move({0, 0}, {1, 0});
        put({0, 0}, FF_CHESS_MARSHAL);
    }
    EXPECT_EQ(rule.m_ucOpenCount[FF_SIDE_BLUE][FF_CHESS_GENERAL], 0);
    EXPECT_EQ(rule.m_ucDeadCount[FF_SIDE_BLUE][FF_CHESS_GENERAL], 1);
    // One marshal stands on {1, 0} after the last capture, the other was put back on {0, 0}.
    EXPECT_FALSE(rule.CheckChessTypeNum(FF_SIDE_RED)) << "two marshals";
    EXPECT_TRUE(rule.CheckChessTypeNum(FF_SIDE_BLUE));
}

TEST_F(CXGameRuleTest, RepeatedMovesAreCounted) {
    const stBoardPos a{0, 1}, b{0, 2}, c{4, 1}, d{4, 2};
    put(a, FF_CHESS_MARSHAL);
    put(c, FF_CHESS_MARSHAL, FF_SIDE_BLUE);
    auto repeats = [this] {
        const auto [count, span] = rule.GetRepeatMoveCount();
        return std::pair(count, span);
    };
    // Red and blue take turns, each walking to and fro, so red's a to b is its first and third
    // move.
    for (auto [from, to] : {std::pair{a, b}, {c, d}, {b, a}, {d, c}, {a, b}}) move(from, to);
    EXPECT_EQ(repeats(), std::pair(0, 0)) << "the room has no limit";
    rule.m_stSetting.nMaxRepeatMoves = 3;
    EXPECT_EQ(repeats(), std::pair(2, 3));
    // Four times this is 2 to the 32nd, which would be 0 in 32 bits and leave no step to look at.
    rule.m_stSetting.nMaxRepeatMoves = 0x40000000;
    EXPECT_EQ(repeats(), std::pair(2, 3));

    put(a, FF_CHESS_ENGINEER, FF_SIDE_BLUE);
    // The last step now has a piece in toNode, so the count stops before it looks back.
    move(b, a);
    EXPECT_EQ(repeats(), std::pair(0, 0)) << "a capture is progress";
}

}  // namespace
}  // namespace game
