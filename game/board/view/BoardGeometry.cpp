#include "game/board/view/BoardGeometry.h"

#include <cmath>

namespace game {
namespace {

constexpr engine::Vec2 kFirstCell{59, 55};  // the middle of the lower left cell
constexpr float kHalf = CellPitch / 2;

// Along one axis; an edge between two cells belongs to the first.
int cellOf(float distance) {
    const bool isOnBoard = distance >= 0 && distance <= BoardSize * CellPitch;  // a place that is no number isn't
    if (!isOnBoard) return -1;
    return std::max(int(std::ceil(distance / CellPitch)) - 1, 0);
}

}  // namespace

engine::Vec2 convertIndexToPixel(Tuple cell) {
    if (!cell.onBoard()) return {-1, -1};
    return kFirstCell + engine::Vec2{CellPitch * cell.i, CellPitch * (BoardSize - 1 - cell.j)};
}

Tuple GetMapIndexByPoint(engine::Vec2 point) {
    const int column = cellOf(point.x - kFirstCell.x + kHalf), row = cellOf(point.y - kFirstCell.y + kHalf);
    if (column < 0 || row < 0) return {};
    return {std::int8_t(column), std::int8_t(BoardSize - 1 - row)};
}

}  // namespace game
