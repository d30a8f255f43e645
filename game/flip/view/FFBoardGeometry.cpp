/*
 * Converts between cells and points on the board's picture; cellAt() searches by centreOf(), so
 * both directions rest on the same numbers.
 */
#include "game/flip/view/FFBoardGeometry.h"

#include <algorithm>
#include <cmath>

namespace game {

engine::Vec2 centreOf(stBoardPos cell) {
    constexpr float kLeft = 74, kColumn = 113, kRow = 55;
    constexpr float kHalves[] = {702, 333};  // their first rows
    constexpr int kRowsOfHalf = FFRows / 2;
    // Within each half a higher row lies lower: cell {4, 0} is at 74 + 4 * 113 = 526 and 702.
    return {kLeft + kColumn * float(cell.x),
            kHalves[cell.y / kRowsOfHalf] - kRow * float(cell.y % kRowsOfHalf)};
}

std::optional<stBoardPos> cellAt(engine::Vec2 point) {
    // Columns are 113 apart and a cell takes up 96 of that, so a strip of 17 belongs to nobody;
    // between the rows of a half it is 55 - 44 = 11.
    constexpr float kHalfWidth = 48, kHalfHeight = 22;
    const auto cell = std::ranges::find_if(FFCells, [point](stBoardPos cell) {
        const engine::Vec2 way = point - centreOf(cell);
        return std::abs(way.x) <= kHalfWidth && std::abs(way.y) <= kHalfHeight;
    });
    return cell == FFCells.end() ? std::nullopt : std::optional(*cell);
}

}  // namespace game
