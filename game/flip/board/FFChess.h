// The words of the flip variant: two players, 25 pieces of each colour, mixed and face-down on a board of 5 x 12 cells.
// Column x from the left, row y from the top. Chairs are 0 and 1; which colour a chair plays comes out in the game.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

namespace game::inline ZankJQFFQ_NAMESPACE {

inline constexpr int FFColumns = 5, FFRows = 12;
inline constexpr int FFChairs = 2;

struct stBoardPos {
    std::uint8_t x = 0;
    std::uint8_t y = 0;

    constexpr bool onBoard() const { return x < FFColumns && y < FFRows; }
    bool operator==(const stBoardPos&) const = default;
};

// All cells, column by column.
inline constexpr auto FFCells = [] {
    std::array<stBoardPos, FFColumns * FFRows> cells{};
    for (int k = 0; k < FFColumns * FFRows; ++k)
        cells[k] = {std::uint8_t(k / FFRows), std::uint8_t(k % FFRows)};
    return cells;
}();

enum eChessType : std::uint8_t {  // up to the marshal, the higher one wins
    FF_CHESS_ENGINEER,
    FF_CHESS_PLATOON,
    FF_CHESS_COMPANY,
    FF_CHESS_BATTALION,
    FF_CHESS_REGIMENT,
    FF_CHESS_BRIGADE,
    FF_CHESS_DIVISION,
    FF_CHESS_GENERAL,
    FF_CHESS_MARSHAL,
    FF_CHESS_MINE,
    FF_CHESS_BOMB,
    FF_CHESS_FLAG,
    FF_CHESS_UNKNOWN,  // face-down
};
inline constexpr int FFChessTypes = FF_CHESS_UNKNOWN;

enum eChessSide : std::uint8_t { FF_SIDE_RED, FF_SIDE_BLUE, FF_SIDE_UNKNOWN };
inline constexpr int FFSides = FF_SIDE_UNKNOWN;

constexpr eChessSide opponentOf(eChessSide side) {
    return side == FF_SIDE_UNKNOWN ? side : eChessSide(1 - side);
}

enum eDirection : std::uint8_t {  // clockwise
    FF_DIR_UP,
    FF_DIR_UP_RIGHT,
    FF_DIR_RIGHT,
    FF_DIR_DOWN_RIGHT,
    FF_DIR_DOWN,
    FF_DIR_DOWN_LEFT,
    FF_DIR_LEFT,
    FF_DIR_UP_LEFT,
};
inline constexpr int FFDirections = FF_DIR_UP_LEFT + 1;
using FFPath = std::vector<eDirection>;

// What stands on a cell.
struct stChessNode {
    bool bExist = false;
    bool bOpen = false;
    eChessSide nSide = FF_SIDE_UNKNOWN;
    eChessType nType = FF_CHESS_UNKNOWN;
    bool operator==(const stChessNode&) const = default;
};
inline constexpr stChessNode FFFaceDown{.bExist = true};

enum eChessNodeVSResult : std::uint8_t {  // of a piece that enters a cell
    FF_VS_FORBIDDEN,
    FF_VS_WIN,   // whatever stood there is gone
    FF_VS_LOSE,  // the piece itself is gone
    FF_VS_BOTH_DIE,
};

enum eChessStepType : std::uint8_t { FF_STEP_OPEN, FF_STEP_MOVE, FF_STEP_PASS, FF_STEP_TIMEOUT };

// A flip has only `from` and `fromNode`; a pass has nothing.
struct stChessStep {
    eChessStepType stepType = FF_STEP_PASS;
    eChessNodeVSResult result = FF_VS_FORBIDDEN;
    stBoardPos from = {}, to = {};
    stChessNode fromNode = {}, toNode = {};  // what stood there before
};

}  // namespace game::inline ZankJQFFQ_NAMESPACE
