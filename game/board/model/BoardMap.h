// The shape of the board: what each cell is, and where a piece may go from it on an empty board.
//
//     boardMap().kind(cell) == MAP_CAMP
//
// The shape itself stands in BoardMap.cpp as two drawings: the cells, and the tracks of the railway. Everything
// here is worked out from them once. Cells are numbered row by row (Tuple::number).
#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "game/board/model/Chess.h"

namespace game {

enum MAP_TYPE : std::uint8_t {
    MAP_NONE,          // not a position
    MAP_STATION,       // ordinary post
    MAP_RAILWAY,       // post on the railway
    MAP_CAMP,          // a piece on it cannot be attacked
    MAP_HEADQUARTERS,  // a piece on it never moves again
    MAP_LINK,          // railway between two posts of the centre: nothing ever stands on it
};

class BoardMap {
public:
    using Cells = std::vector<std::uint16_t>;

    BoardMap();

    MAP_TYPE kind(Tuple cell) const { return cell.onBoard() ? kinds[cell.number()] : MAP_NONE; }

    std::array<MAP_TYPE, CellCount> kinds;
    // Cells one step away, but for steps along the railway.
    std::array<Cells, CellCount> steps;
    // Each way along the railway without turning off, near to far.
    std::array<std::vector<Cells>, CellCount> runs;
    // Neighbours on the railway, in the order engineers try them.
    std::array<Cells, CellCount> joins;
};

const BoardMap& boardMap();

}  // namespace game
