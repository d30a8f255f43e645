// Screens for a phone that is held upright. Their scene files are drawn as the player sees them then, 640 units wide and
// 1136 high, and wider on frames that are less long. Places that are shares of the parent follow the shape.
//
//     standUpright(m_pRootNode);
#pragma once

#include "engine/scene/Node.h"

namespace game {

void standUpright(engine::Node* root);  // of the scene file; it fills the frame, whatever shape that takes

}  // namespace game
