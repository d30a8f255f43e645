// The home screen's ways to the activities: all of them, and those for VIP players while some run. A button glows when
// something new waits behind it.
#pragma once

#include "engine/scene/Node.h"

namespace game {

void showActivityButtons(engine::Node& home);

}  // namespace game
