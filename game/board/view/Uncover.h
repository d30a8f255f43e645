// A new board comes out of the dark: uncover(*this);
#pragma once

#include "engine/scene/Node.h"

namespace game {

void uncover(engine::Node& board);

}  // namespace game
