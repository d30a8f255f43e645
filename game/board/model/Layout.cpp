/*
 * Maps the 30 cells of a formation to the four arms of the board and back, and holds the rules for
 * where a piece may be laid. mayStand decides for one piece and one cell; the checks for swapping
 * two pieces and for a whole formation are built on it.
 */
#include "game/board/model/Layout.h"

namespace game {
namespace {

struct Arm {
    int i, j;              // the owner's front left cell
    int rightI, rightJ;    // one column to his right
    int behindI, behindJ;  // one row back
};
// In the order of the seats: bottom, top, left, right. Index 26 is column 1 of row 5, which gives
// {6 + 1, 11 + 5} = {7, 16} on the first arm and {5 - 5, 6 + 1} = {0, 7} on the third.
constexpr Arm kArms[SideCount] = {
    {6, 11, 1, 0, 0, 1},
    {10, 5, -1, 0, 0, -1},
    {5, 6, 0, 1, -1, 0},
    {11, 10, 0, -1, 1, 0},
};

std::string_view whyNot(CHESS_TYPE type, int index) {
    if (mayStand(type, index)) return "";
    return type == CHESS_FLAG ? "flagtip" : type == CHESS_BOMB ? "bombtip" : "minetip";
}

}  // namespace

Tuple layoutCell(int seat, int index) {
    const Arm& arm = kArms[seat];
    int column = index % 5, row = index / 5;
    return {std::int8_t(arm.i + column * arm.rightI + row * arm.behindI),
            std::int8_t(arm.j + column * arm.rightJ + row * arm.behindJ)};
}

// The inverse of layoutCell, found by trying all 30 cells.
std::optional<int> layoutIndex(int seat, Tuple cell) {
    for (int index = 0; index < int(std::tuple_size_v<Layout>); ++index) {
        if (layoutCell(seat, index) == cell) return index;
    }
    return std::nullopt;
}

// The camp rule comes first, so the cases below deal only with cells that must be filled. Mines go
// into the last two rows, 20 to 29, and bombs anywhere but the front row, 0 to 4.
bool mayStand(CHESS_TYPE type, int index) {
    constexpr int kSecondRow = 5, kMineRows = 20;
    if (isCamp(index)) return type == CHESS_EMPTY;
    switch (type) {
        case CHESS_EMPTY:
            return false;
        case CHESS_FLAG:
            return std::ranges::count(Headquarters, index) > 0;
        case CHESS_MINE:
            return index >= kMineRows;
        case CHESS_BOMB:
            return index >= kSecondRow;
        default:
            return true;
    }
}

// Each piece is tried on the other's cell. If both are barred, the reason for the second piece is
// returned.
std::string_view checkChessPosForLayout(const Layout& layout, int first, int second) {
    const std::string_view why = whyNot(layout[second], first);
    return why.empty() ? whyNot(layout[first], second) : why;
}

bool hasAllChess(const Layout& layout) {
    std::array<int, ChessTypes> counts{};
    for (CHESS_TYPE type : layout) {
        // Has to come before the count, which uses the type as an index.
        if (type >= ChessTypes) return false;
        ++counts[type];
    }
    return counts == ChessPerType;
}

bool hasGap(const Layout& layout) {
    for (int index = 0; index < int(layout.size()); ++index) {
        if (layout[index] == CHESS_EMPTY && !isCamp(index)) return true;
    }
    return false;
}

// mayStand refuses an empty cell outside the camps, so gaps need no check of their own.
bool isAllowed(const Layout& layout) {
    for (int index = 0; index < int(layout.size()); ++index) {
        if (!mayStand(layout[index], index)) return false;
    }
    return hasAllChess(layout);
}

}  // namespace game
