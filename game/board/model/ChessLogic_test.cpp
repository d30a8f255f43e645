/*
 * Checks the board model, the formations and the railway map by their answers alone, without any
 * drawing. The fixture ties a ChessLogic to settings held in memory and seats the player on side 1
 * in a room for four, where the server's cells and the board's own have the same numbers. Tests
 * lay pieces by cell and compare the answers with tables or, for engineers, with a second search
 * on a railway built apart from the board's. Cells and piece records refer to each other, so tests
 * that move or replace pieces end with expectSound.
 */
#include "game/board/model/ChessLogic.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <deque>
#include <random>
#include <set>

#include "game/board/model/BoardMap.h"

namespace game {
namespace {

using testing::ElementsAre;

// The tests set these fields directly. A selected slot of -1 stands for no choice, and
// LoadGameLayout then falls back to DefaultLayout.
struct Settings : ChessSettings {
    std::vector<Layout> layouts() const override { return formations; }
    int selectedLayout() const override { return selected; }

    std::vector<Layout> formations;
    int selected = -1;
};

struct ChessLogicTest : testing::Test {
    ChessLogicTest() {
        board.UseSettings(&settings);
        sitOn(1);
    }
    // Side 1 is the fixture's seat because its view leaves the server's cells unturned: {7, 16}
    // stays {7, 16}. Tests that turn cells sit elsewhere.
    void sitOn(int side) {
        board.SetMySide(side);
        board.SetRoomType(ROOM_SIGUO_ANQI);
    }
    // The records lie seat after seat, 25 to each, so seat 2 owns the records 50 to 74.
    int inUse(int seat) {
        auto pieces = board.chess().subspan(seat * ChessPerSeat, ChessPerSeat);
        return int(std::ranges::count(pieces, true, &Chess::inUse));
    }
    // Each record stands where the board says, and nowhere else.
    void expectSound() {
        int standing = 0;
        for (int cell = 0; cell < CellCount; ++cell) {
            auto index = board.GetChessIndex(Tuple::of(cell));
            if (!index) continue;
            ++standing;
            EXPECT_EQ(board.chess()[*index].at, Tuple::of(cell)) << "piece " << *index;
        }
        // The loop finds cells that name a wrong record. This count finds the reverse: a record
        // that claims a cell which is empty or holds another piece.
        EXPECT_EQ(standing,
                  std::ranges::count_if(board.chess(), [](const Chess& c) { return c.at.onBoard(); }));
    }

    // The board is given a pointer to the settings and reads them again at LoadGameLayout.
    // Declared first, they are destroyed after the board.
    Settings settings;
    ChessLogic board;
};

// The kinds can be checked by hand. Four arms of 30 cells and the 9 posts of the centre make 129,
// which is 73 + 28 + 20 + 8; the 12 links join the 9 posts to each other.
TEST(BoardMapTest, HasTheKnownNumbersOfCellsAndJoins) {
    const BoardMap& map = boardMap();
    std::map<MAP_TYPE, int> kinds;
    int joins = 0, railway = 0;
    for (int cell = 0; cell < CellCount; ++cell) {
        ++kinds[map.kinds[cell]];
        joins += int(map.joins[cell].size());
        railway += !map.joins[cell].empty();
    }
    EXPECT_EQ(kinds[MAP_RAILWAY], 73);
    EXPECT_EQ(kinds[MAP_STATION], 28);
    EXPECT_EQ(kinds[MAP_CAMP], 20);
    EXPECT_EQ(kinds[MAP_HEADQUARTERS], 8);
    EXPECT_EQ(kinds[MAP_LINK], 12);
    // Links carry joins as the posts do, hence 73 + 12 cells. Each join is listed at both of its
    // ends, so 104 of them are counted twice.
    EXPECT_EQ(railway, 85);
    EXPECT_EQ(joins, 2 * 104);
}

// On an empty board an engineer reaches from each of the 73 railway posts the other 72, which
// makes 5256 moves. The other 368 are single steps by road, 92 on each arm. A brigade has the same
// 368 and only 1024 along the railway, since it may not turn freely.
TEST_F(ChessLogicTest, APieceAloneHasTheKnownNumberOfMoves) {
    for (auto [type, expected] : {std::pair{CHESS_BRIGADE, 1392}, std::pair{CHESS_ENGINEER, 5624}}) {
        int moves = 0;
        for (int cell = 0; cell < CellCount; ++cell) {
            // Without this the piece of the round before would stay on the board and bar ways, and
            // side 1 would run out of records after 25 cells.
            board.ClearAllChess();
            board.SetChessItem(Tuple::of(cell), type, 1);
            moves += board.GetTargets(Tuple::of(cell)).count();
        }
        EXPECT_EQ(moves, expected) << "type " << type;
    }
}

TEST_F(ChessLogicTest, TurnsTheBoardForEverySide) {
    // Until SetMySide is called the board is not turned to anyone: a side has no seat, and a cell
    // becomes the default Tuple.
    EXPECT_EQ(ChessLogic().GetSeatbySide(0), std::nullopt);
    EXPECT_EQ(ChessLogic().GetChessPosLocalByWND({3, 4}), Tuple{});

    // A row is my side, a column the side asked for. My own seat is always 0 and the side
    // opposite, mine + 2, has seat 1; the next side sits at seat 2 and the one before mine at seat
    // 3.
    const int seats[4][4] = {{0, 2, 1, 3}, {3, 0, 2, 1}, {1, 3, 0, 2}, {2, 1, 3, 0}};
    const WndCell headquarters[4] = {{16, 9}, {7, 16}, {0, 7}, {9, 0}};  // my left one, as the server counts
    for (int mine = 0; mine < 4; ++mine) {
        board.SetMySide(mine);
        for (int side = 0; side < 4; ++side) {
            EXPECT_EQ(board.GetSeatbySide(side), seats[mine][side]);
            EXPECT_EQ(board.GetSideBySeat(seats[mine][side]), side);
        }
        EXPECT_EQ(board.GetChessPosWNDByLocal({7, 16}), headquarters[mine]) << "side " << mine;
        // Turning there and back must give the same cell for the whole grid, also for cells on
        // which nothing can stand.
        for (int cell = 0; cell < CellCount; ++cell) {
            Tuple local = Tuple::of(cell);
            EXPECT_EQ(board.GetChessPosLocalByWND(board.GetChessPosWNDByLocal(local)), local);
        }
    }
    // There is no side 4, so the call is ignored and the board stays turned to side 3 from the
    // last round of the loop.
    board.SetMySide(4);
    EXPECT_EQ(board.mySide(), 3);
    EXPECT_FALSE(board.GetChessPosLocalByWND({200, 3}).onBoard());
}

// MoveChess returns the record that stood on the target cell, or none if the cell was empty or the
// move was refused. The test follows both records through a capture: 0 takes over the cell of 50,
// and 50 loses its side and its place.
TEST_F(ChessLogicTest, MovesTakesAndClearsPieces) {
    board.SetChessItem({8, 11}, CHESS_BRIGADE, 1);  // record 0
    board.SetChessItem({8, 8}, CHESS_UNKNOWN, 2);   // the left arm's first, record 50
    board.SetChessSign({8, 8}, 5);
    EXPECT_EQ(board.GetChessIndex({8, 8}), 50);
    EXPECT_EQ(board.GetBoardContext()[8 * 17 + 8], (CHESSMAN_EX{CHESS_UNKNOWN, 2, 5}));

    // Three refusals that must leave the board as it is: no piece at the start, a target off the
    // board, and a move onto itself. The capture below still finds both pieces in place.
    EXPECT_EQ(board.MoveChess({1, 1}, {8, 8}), std::nullopt);
    EXPECT_EQ(board.MoveChess({8, 11}, {8, 17}), std::nullopt);
    EXPECT_EQ(board.MoveChess({8, 11}, {8, 11}), std::nullopt);
    EXPECT_EQ(board.MoveChess({8, 11}, {8, 8}), 50);
    EXPECT_EQ(board.chess()[50].side, NoSide);
    EXPECT_EQ(board.chess()[50].at, Tuple{});
    EXPECT_EQ(board.GetChess({8, 8}), &board.chess()[0]);
    EXPECT_EQ(board.GetChess({8, 11}), nullptr);
    expectSound();

    // Record 0 was the last piece, so the context must now equal an empty one. A sign left behind
    // at {8, 8} would show up here.
    board.clearChessIndexByIndex(0);
    EXPECT_EQ(board.GetBoardContext(), (std::array<CHESSMAN_EX, CellCount>{}));
}

// ApplyMove follows the server's result and does not work out the fight itself. A side's flag
// falls when a piece is taken from its headquarters that is the flag or is still face-down; a
// piece known to be a platoon costs only itself.
TEST_F(ChessLogicTest, TheServersWordOnAMoveHappens) {
    // Both headquarters cells matter: {7, 0} belongs to side 3 on the top arm, {7, 16} to side 1,
    // whose flag is to be revealed.
    const Tuple from{7, 1}, headquarters{7, 0}, flag{7, 16};
    struct {
        MOVE_TYPE type;
        CHESS_TYPE target;
        bool moverFalls, targetFalls, flagFalls;
    } const cases[] = {
        {MOVE_PLAIN, CHESS_EMPTY, false, false, false},  {MOVE_TAKES, CHESS_UNKNOWN, false, true, true},
        {MOVE_LOSES, CHESS_UNKNOWN, true, false, false}, {MOVE_LEVELS, CHESS_FLAG, true, true, true},
        {MOVE_TAKES, CHESS_PLATOON, false, true, false}, {MOVE_TYPE(5), CHESS_FLAG, false, false, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << "type " << c.type << " on " << c.target);
        board.ClearAllChess();
        board.SetChessItem(from, CHESS_BOMB, 1);
        board.SetChessItem(headquarters, c.target, 3);
        board.SetChessItem(flag, CHESS_UNKNOWN, 1);
        // Read before the move, because afterwards the two cells may hold another record or none.
        const auto mover = board.GetChessIndex(from), target = board.GetChessIndex(headquarters);
        // For a type beyond the four the whole message is ignored: nobody falls, the mover stays,
        // and even the flag it names remains face-down.
        const bool isKnown = c.type <= MOVE_LEVELS;

        const auto fallen = board.ApplyMove({.MoveType = c.type,
                                             .bShowFromFlag = true,
                                             .x = 7,
                                             .y = 1,
                                             .xTo = 7,
                                             .yTo = 0,
                                             .FlagFrom = {7, 16}});
        EXPECT_EQ(fallen.mover, c.moverFalls ? mover : std::nullopt);
        EXPECT_EQ(fallen.target, c.targetFalls ? target : std::nullopt);
        EXPECT_EQ(fallen.flagOf, c.flagFalls ? std::optional<SIDE>(3) : std::nullopt);
        EXPECT_EQ(board.GetChessIndex(from), isKnown ? std::nullopt : mover);
        // The target cell is empty if both fell, keeps its old piece if the mover alone fell or
        // nothing happened, and otherwise holds the mover.
        EXPECT_EQ(board.GetChessIndex(headquarters), c.moverFalls && c.targetFalls ? std::nullopt
                                                     : c.moverFalls || !isKnown    ? target
                                                                                   : mover);
        EXPECT_EQ(board.GetChess(flag)->type, isKnown ? CHESS_FLAG : CHESS_UNKNOWN);
        expectSound();
    }
}

// A record can be free and still be drawn on its cell. When it is used again for another cell, the
// old cell has to be emptied, or one piece would stand on both.
TEST_F(ChessLogicTest, APieceNeverStandsOnTwoCells) {
    board.SetChessItem({6, 11}, CHESS_BOMB, 1);
    board.SetChessItem({6, 11}, CHESS_EMPTY, 1);    // free, though still shown
    board.SetChessItem({7, 11}, CHESS_GENERAL, 1);  // so this takes the same record
    EXPECT_EQ(board.GetChess({6, 11}), nullptr);
    expectSound();

    // The argument is a side, not a seat: side 1 sits at seat 0 here, and its piece on {7, 11}
    // goes.
    board.ClearChessItem(1);
    EXPECT_EQ(board.GetChess({7, 11}), nullptr);
    expectSound();

    board.SetGameChess(1, Laid::Open, DefaultLayout);
    board.CreatChessByRoomType();
    EXPECT_EQ(board.GetChess({7, 16}), nullptr);
    expectSound();
}

// A seat is out when none of its own pieces stands in its two headquarters, whatever the piece is.
// A foreign piece that has moved in does not count, and a platoon of its own is enough to stay.
TEST_F(ChessLogicTest, ASeatIsOutWithoutHeadquarters) {
    EXPECT_TRUE(board.IsSeatGameOver(0));
    board.SetChessItem({7, 16}, CHESS_BOMB, 3);  // the top arm's piece
    EXPECT_TRUE(board.IsSeatGameOver(0));
    board.SetChessItem({9, 16}, CHESS_PLATOON, 1);
    EXPECT_FALSE(board.IsSeatGameOver(0));
    // 255 is no seat, and the answer for it is false rather than out.
    EXPECT_FALSE(board.IsSeatGameOver(255));
}

// One formation is laid on four arms that face different ways. The flag (index 26), the mine to
// its left (25) and the front left division (0) together show a wrong turn or a mirrored arm.
TEST_F(ChessLogicTest, LaysTheDefaultFormationOnEveryArm) {
    struct Arm {
        int side;
        Tuple flag, leftMine, frontLeft;
    };
    for (const Arm& arm : {Arm{1, {7, 16}, {6, 16}, {6, 11}}, Arm{3, {9, 0}, {10, 0}, {10, 5}},
                           Arm{2, {0, 7}, {0, 6}, {5, 6}}, Arm{0, {16, 9}, {16, 10}, {11, 10}}}) {
        board.SetGameChess(arm.side, Laid::Open, DefaultLayout);
        board.SetGameChess(arm.side, Laid::Open, DefaultLayout);  // once more changes nothing
        EXPECT_EQ(inUse(*board.GetSeatbySide(arm.side)), 25);
        ASSERT_TRUE(board.GetChess(arm.flag)) << "side " << arm.side;
        EXPECT_EQ(board.GetChess(arm.flag)->type, CHESS_FLAG);
        EXPECT_EQ(board.GetChess(arm.leftMine)->type, CHESS_MINE);
        EXPECT_EQ(board.GetChess(arm.frontLeft)->type, CHESS_DIVISION);
    }
    // The five camps of each arm stay empty, which is why 30 cells use up only 25 records.
    for (int cell = 0; cell < CellCount; ++cell) {
        EXPECT_FALSE(boardMap().kinds[cell] == MAP_CAMP && board.GetChess(Tuple::of(cell))) << cell;
    }
    board.SetChessItem({8, 8}, CHESS_MARSHAL, 1);
    EXPECT_EQ(board.GetChess({8, 8}), nullptr);  // all 25 are in use
    expectSound();
}

// A stored formation is taken only if its slot exists and it is complete. Otherwise the default is
// loaded, so m_layout never keeps the result of the round before.
TEST_F(ChessLogicTest, LoadsTheSelectedFormationOrTheDefault) {
    Layout mine = DefaultLayout;
    std::swap(mine[0], mine[1]);
    // Index 5 holds a bomb and is no camp. Emptied, it leaves both a gap and one bomb too few.
    Layout withoutBomb = mine;
    withoutBomb[5] = CHESS_EMPTY;
    settings.formations = {withoutBomb, mine};
    for (auto [slot, expected] :
         {std::pair{1, mine}, {0, DefaultLayout}, {-1, DefaultLayout}, {2, DefaultLayout}}) {
        settings.selected = slot;
        board.LoadGameLayout();
        EXPECT_EQ(board.m_layout, expected) << "slot " << slot;
    }
}

// In a room for two, side 2 sees itself at seat 0 and side 0 at seat 1. Those two seats get 25
// pieces each, and the seats at the sides stay empty.
TEST_F(ChessLogicTest, AGameBeginsWithMineOpenAndTheOthersFaceDown) {
    board.LoadGameLayout();
    board.SetMySide(2);
    board.SetRoomType(ROOM_DANTIAO_ANQI);
    // A piece from an earlier game must be gone when the new one begins.
    board.SetChessItem({8, 8}, CHESS_BOMB, 2);  // left over
    board.SetGameForBegin();
    EXPECT_EQ(board.GetChess({7, 16})->type, CHESS_FLAG);
    // The formation has a platoon at index 28, which is {7, 0} on the top arm. It must show as
    // unknown, for my own formation says nothing of the opponent's.
    EXPECT_EQ(board.GetChess({7, 0})->type, CHESS_UNKNOWN);
    EXPECT_EQ(board.GetChess({8, 8}), nullptr);
    EXPECT_EQ(inUse(1), 25);
    EXPECT_EQ(inUse(2), 0);
}

TEST_F(ChessLogicTest, APieceIsLaidForASeatThatIsThereAndNeverInACamp) {
    board.SetMySide(1);
    board.SetRoomType(ROOM_SIGUO_ANQI);
    // Just below and just above the seats 0 to 3, and the largest byte.
    for (const int seat : {-1, 4, 255}) board.SetChessItemByseat({8, 8}, CHESS_BOMB, seat);
    EXPECT_FALSE(board.GetChessType({8, 8}));
    // {7, 12} is index 6 of my arm, a camp.
    board.SetChessLayout(Laid::Open, {7, 12}, 0, CHESS_BOMB);
    EXPECT_FALSE(board.GetChessType({7, 12}));
    // A face-down piece needs no type: it is laid as unknown even where the formation says empty.
    board.SetChessLayout(Laid::FaceDown, {6, 5}, 1, CHESS_EMPTY);
    EXPECT_EQ(board.GetChessType({6, 5}), CHESS_UNKNOWN);
    EXPECT_EQ(board.GetChessSide({6, 5}), 3);
    EXPECT_FALSE(board.IsChessMine({6, 5}));
    // Index 0 is in the front row, where mayStand allows no bomb. SetChessLayout lays it all the
    // same; that rule is checked on formations.
    board.SetChessLayout(Laid::Open, {6, 11}, 0, CHESS_BOMB);
    EXPECT_TRUE(board.IsChessMine({6, 11}));
}

// In each row at most one of the two pieces is barred from its new cell, so both orders give the
// same key. For the bomb at 5 and the mine at 24, the bomb could stand at 24 but the mine could
// not at 5, hence the mine's key.
TEST(LayoutTest, TwoPiecesMayChangePlacesWhereBothMayStand) {
    // The cells of these pieces in DefaultLayout. The partners are picked around the borders of
    // the rules: 4 and 5 for bombs, 19 and 20 for mines.
    constexpr int kFlag = 26, kMine = 24, kBomb = 5, kMarshal = 9;
    const struct {
        int first, second;
        std::string_view why;
    } cases[] = {
        {kFlag, 28, ""}, {kFlag, 27, "flagtip"}, {kFlag, 0, "flagtip"}, {kFlag, kBomb, "flagtip"},
        {kBomb, 15, ""}, {kBomb, 29, ""},        {kBomb, 4, "bombtip"}, {kBomb, kMine, "minetip"},
        {kMine, 20, ""}, {kMine, 19, "minetip"}, {kMine, 0, "minetip"}, {kMarshal, 0, ""},
    };
    for (const auto& [first, second, why] : cases) {
        EXPECT_EQ(checkChessPosForLayout(DefaultLayout, first, second), why) << first << " " << second;
        EXPECT_EQ(checkChessPosForLayout(DefaultLayout, second, first), why) << second << " " << first;
    }
}

// hasAllChess only counts and hasGap only looks for empty cells, so a formation can pass one and
// fail the other.
TEST(LayoutTest, CountsThePiecesAndFindsGaps) {
    Layout layout = DefaultLayout;
    EXPECT_TRUE(hasAllChess(layout));
    EXPECT_FALSE(hasGap(layout));
    std::swap(layout[0], layout[6]);  // a piece in a camp
    EXPECT_TRUE(hasAllChess(layout));
    EXPECT_TRUE(hasGap(layout));
    // This overwrites the division that was put there: a bomb too many and a division too few.
    layout[6] = CHESS_BOMB;
    EXPECT_FALSE(hasAllChess(layout));
    // A value beyond the known types must be refused before it is used as an index into the
    // counts.
    layout[6] = CHESS_TYPE(200);
    EXPECT_FALSE(hasAllChess(layout));
}

// The blocks are enemy pieces. One on the way bars it, one on the target cell is there to be
// attacked, unless that cell is a camp.
struct Way {
    const char* what;
    CHESS_TYPE type;
    Tuple from, to;
    bool open;
    std::vector<Tuple> blocks = {};
};

TEST_F(ChessLogicTest, KnowsWhereAPieceMayGo) {
    // A bend between two arms belongs to one run: {10, 2} goes by {10, 5} and {11, 6} on to {13,
    // 6}. Reaching {11, 7} means a further turn at {11, 6}, which the engineer may make and the
    // brigade may not.
    const Way ways[] = {
        {"straight through the centre", CHESS_BRIGADE, {6, 1}, {6, 14}, true},
        {"blocked", CHESS_BRIGADE, {6, 1}, {6, 14}, false, {{6, 8}}},
        {"an attack at the end of the run", CHESS_BRIGADE, {6, 1}, {6, 14}, true, {{6, 14}}},
        {"the centre's middle line", CHESS_BRIGADE, {8, 8}, {8, 5}, true},
        {"but not beyond it", CHESS_BRIGADE, {8, 8}, {8, 4}, false},
        {"round the corner", CHESS_BRIGADE, {10, 2}, {13, 6}, true},
        {"round the corner, blocked", CHESS_BRIGADE, {10, 2}, {13, 6}, false, {{12, 6}}},
        {"no second turn", CHESS_BRIGADE, {10, 2}, {11, 7}, false},
        {"but for an engineer", CHESS_ENGINEER, {10, 2}, {11, 7}, true},
        {"an engineer shut in", CHESS_ENGINEER, {6, 1}, {6, 14}, false, {{6, 2}, {7, 1}}},
        {"out of a camp, diagonally", CHESS_BRIGADE, {7, 2}, {8, 1}, true},
        {"out of a camp onto a station", CHESS_BRIGADE, {7, 2}, {8, 3}, true},
        {"from a station, diagonally", CHESS_BRIGADE, {8, 2}, {7, 1}, false},
        {"from a station into a camp", CHESS_BRIGADE, {8, 2}, {7, 2}, true},
        {"from the railway into a camp", CHESS_BRIGADE, {6, 1}, {7, 2}, true},
        {"from the railway onto a station", CHESS_BRIGADE, {6, 2}, {7, 3}, false},
        {"an occupied camp", CHESS_BRIGADE, {6, 1}, {7, 2}, false, {{7, 2}}},
        {"onto a link", CHESS_ENGINEER, {6, 6}, {7, 6}, false},
        {"out of the headquarters", CHESS_BRIGADE, {7, 16}, {7, 15}, false},
        {"into the headquarters", CHESS_BRIGADE, {7, 15}, {7, 16}, true},
        {"a mine", CHESS_MINE, {6, 11}, {6, 12}, false},
        {"a face-down piece", CHESS_UNKNOWN, {6, 11}, {6, 12}, false},
        {"off the board", CHESS_BRIGADE, {6, 11}, {-1, 11}, false},
        {"onto itself", CHESS_BRIGADE, {6, 11}, {6, 11}, false},
    };
    for (const Way& way : ways) {
        board.ClearAllChess();
        board.SetChessItem(way.from, way.type, 1);
        for (Tuple cell : way.blocks) board.SetChessItem(cell, CHESS_UNKNOWN, 2);
        EXPECT_EQ(board.FindWay(way.from, way.to), way.open) << way.what;
    }
}

// Side 3 is the partner of side 1 among four players, but an opponent in a room for two. One's own
// piece is no target in either.
TEST_F(ChessLogicTest, PartnersAreNotAttacked) {
    for (auto [side, room, may] : {std::tuple{3, ROOM_SIGUO_ANQI, false},
                                   {3, ROOM_DANTIAO_ANQI, true},
                                   {0, ROOM_SIGUO_MINGQI, true},
                                   {1, ROOM_DANTIAO_ANQI, false}}) {
        board.SetRoomType(room);
        board.SetChessItem({8, 11}, CHESS_BRIGADE, 1);
        board.SetChessItem({8, 10}, CHESS_BOMB, side);
        EXPECT_EQ(board.FindWay({8, 11}, {8, 10}), may) << "side " << side;
    }
}

TEST_F(ChessLogicTest, GivesThePathInTheServersCells) {
    // Seen from side 0 the server's cells differ from the board's, so a path returned without
    // being turned would fail here.
    sitOn(0);
    board.SetChessItem({10, 2}, CHESS_ENGINEER, 0);
    WndCell from = board.GetChessPosWNDByLocal({10, 2}), to = board.GetChessPosWNDByLocal({11, 7});
    MOVE_RESULT move{.x = from.x, .y = from.y, .xTo = to.x, .yTo = to.y};
    ASSERT_TRUE(board.GetWay(move));
    std::vector<Tuple> path;
    for (WndCell cell : move.path) path.push_back(board.GetChessPosLocalByWND(cell));
    EXPECT_THAT(path, ElementsAre(Tuple{10, 2}, Tuple{10, 3}, Tuple{10, 4}, Tuple{10, 5}, Tuple{11, 6},
                                  Tuple{11, 7}));

    sitOn(1);
    board.SetChessItem({6, 1}, CHESS_BRIGADE, 1);
    move = {.x = 6, .y = 1, .xTo = 6, .yTo = 14};
    ASSERT_TRUE(board.GetWay(move));
    EXPECT_EQ(move.path.size(), 14);
    // From j = 1 to j = 14 there are 14 cells, both ends included. The seventh is the link between
    // the posts {6, 6} and {6, 8}: no piece may stop there, yet the path must name it.
    EXPECT_EQ(move.path[6], (WndCell{6, 7}));  // links count
    // Columns run from 0 to 16, so 17 is the first one off the board.
    move.x = 17;
    EXPECT_FALSE(board.GetWay(move));
}

// The railway once more, straight from its description, and a plain search on it.
struct Oracle {
    // Links are ordinary cells here, since a length counts each cell passed. The four joins at the
    // end are the bends from one arm to the next.
    Oracle() {
        for (int at : {1, 5, 11, 15}) track({6, at}, {10, at}), track({at, 6}, {at, 10});
        for (int at : {6, 10}) track({1, at}, {15, at}), track({at, 1}, {at, 15});
        track({5, 8}, {11, 8}), track({8, 5}, {8, 11});
        join({10, 5}, {11, 6}), join({10, 11}, {11, 10}), join({6, 11}, {5, 10}), join({6, 5}, {5, 6});
    }
    using Cell = std::pair<int, int>;
    void join(Cell a, Cell b) { joins[a].insert(b), joins[b].insert(a); }
    // Walks from a to b one cell at a time. Coordinates only grow, so a must not exceed b in
    // either one, or the loop would not end.
    void track(Cell a, Cell b) {
        while (a != b) {
            Cell next = {a.first + (a.first < b.first), a.second + (a.second < b.second)};
            join(a, next);
            a = next;
        }
    }
    // A breadth-first search, so the first time a cell is met is by a shortest way. It returns the
    // number of steps, or -1 if there is no way.
    int length(Cell from, Cell to, const std::set<Cell>& taken) {
        std::map<Cell, int> steps = {{from, 0}};
        std::deque<Cell> queue = {from};
        for (; !queue.empty(); queue.pop_front()) {
            for (Cell next : joins[queue.front()]) {
                if (!steps.try_emplace(next, steps[queue.front()] + 1).second) continue;
                // Tested before the taken cells, because an occupied target may be attacked though
                // not passed.
                if (next == to) return steps[next];
                if (!taken.contains(next)) queue.push_back(next);
            }
        }
        return -1;
    }
    std::map<Cell, std::set<Cell>> joins;
};

// Compares only the lengths, as there may be several shortest ways. The start and the enemies are
// drawn at random from the railway posts, and each remaining post, free or occupied, serves as a
// target.
TEST_F(ChessLogicTest, EngineersTakeTheShortestWay) {
    Oracle oracle;
    std::mt19937 random(7);
    int found = 0;
    for (int game = 0; game < 200; ++game) {
        board.ClearAllChess();
        std::vector<Tuple> posts;
        for (int cell = 0; cell < CellCount; ++cell) {
            if (boardMap().kinds[cell] == MAP_RAILWAY) posts.push_back(Tuple::of(cell));
        }
        std::ranges::shuffle(posts, random);
        std::set<Oracle::Cell> taken;
        // At most 24 enemies, which fit into the 25 records of side 2. Post 0 is left out, for the
        // engineer stands there.
        for (int k = 1; k <= game % 25; ++k) {
            board.SetChessItem(posts[k], CHESS_UNKNOWN, 2);
            taken.emplace(posts[k].i, posts[k].j);
        }
        Tuple from = posts[0];
        board.SetChessItem(from, CHESS_ENGINEER, 1);
        for (std::size_t k = 1; k < posts.size(); ++k) {
            Tuple to = posts[k];
            int length = oracle.length({from.i, from.j}, {to.i, to.j}, taken);
            MOVE_RESULT move{.x = std::uint8_t(from.i),
                             .y = std::uint8_t(from.j),
                             .xTo = std::uint8_t(to.i),
                             .yTo = std::uint8_t(to.j)};
            ASSERT_EQ(board.GetWay(move), length > 0) << "game " << game;
            // A path has one cell more than it has steps. With no way, -1 + 1 asks for an empty
            // path.
            ASSERT_EQ(int(move.path.size()), length + 1);
            found += length > 0;
        }
    }
    // Of 200 * 72 = 14400 questions enough must have a way, or the comparison would prove little.
    EXPECT_GT(found, 5000);
}

}  // namespace
}  // namespace game
