// Where cells lie on the board's picture, from its lower left corner.
#pragma once

#include <optional>

#include "engine/base/Geometry.h"
#include "game/flip/board/FFChess.h"

namespace game {

engine::Vec2 centreOf(stBoardPos cell);
std::optional<stBoardPos> cellAt(engine::Vec2 point);  // none between cells and beside the board

}  // namespace game
