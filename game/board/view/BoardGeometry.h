// Where the cells of the board lie on its picture, in the space of the board's node.
#pragma once

#include "engine/base/Geometry.h"
#include "game/board/model/BoardMap.h"

namespace game {

inline constexpr float CellPitch = 37;

engine::Vec2 convertIndexToPixel(Tuple cell);  // the cell's middle; (-1, -1) off the board
Tuple GetMapIndexByPoint(engine::Vec2 point);  // no cell outside the board

// Whether a piece may stand there.
inline bool checkMapIndexValid(Tuple cell) {
    const MAP_TYPE kind = boardMap().kind(cell);
    return kind != MAP_NONE && kind != MAP_LINK;
}
inline bool isFlagZone(Tuple cell) {
    return boardMap().kind(cell) == MAP_HEADQUARTERS;
}

}  // namespace game
