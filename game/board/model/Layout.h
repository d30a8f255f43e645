// A formation: the 30 cells of an arm as its owner sees them, row by row, the front row first. The same formation
// fits every arm.
#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "game/board/model/Chess.h"

namespace game {

using Layout = std::array<CHESS_TYPE, 30>;

inline constexpr Layout DefaultLayout = {
    CHESS_DIVISION, CHESS_COMPANY,  CHESS_BATTALION, CHESS_REGIMENT, CHESS_PLATOON,   //
    CHESS_BOMB,     CHESS_EMPTY,    CHESS_ENGINEER,  CHESS_EMPTY,    CHESS_MARSHAL,   //
    CHESS_GENERAL,  CHESS_BOMB,     CHESS_EMPTY,     CHESS_ENGINEER, CHESS_REGIMENT,  //
    CHESS_BRIGADE,  CHESS_EMPTY,    CHESS_BATTALION, CHESS_EMPTY,    CHESS_COMPANY,   //
    CHESS_PLATOON,  CHESS_DIVISION, CHESS_BRIGADE,   CHESS_ENGINEER, CHESS_MINE,      //
    CHESS_MINE,     CHESS_FLAG,     CHESS_MINE,      CHESS_PLATOON,  CHESS_COMPANY,
};

// How many of each type a player has; the empty ones are the camps.
inline constexpr std::array<int, ChessTypes> ChessPerType = {5, 0, 1, 3, 2, 1, 1, 2, 2, 2, 2, 3, 3, 3};

constexpr bool isCamp(int index) {
    return index == 6 || index == 8 || index == 12 || index == 16 || index == 18;
}
inline constexpr int Headquarters[] = {26, 28};

// Where a formation's cell lies on a seat's arm.
Tuple layoutCell(int seat, int index);

std::optional<int> layoutIndex(int seat, Tuple cell);  // none outside the seat's arm

// Where a piece may be laid before the game. Nothing is laid in the camps, and only there may a cell stay empty.
bool mayStand(CHESS_TYPE type, int index);

// Whether the pieces of two cells may change places: the key of the text that says why not, else empty.
std::string_view checkChessPosForLayout(const Layout& layout, int first, int second);

bool hasAllChess(const Layout& layout);
bool hasGap(const Layout& layout);     // an empty cell that is no camp
bool isAllowed(const Layout& layout);  // all pieces, each where it may stand

}  // namespace game
