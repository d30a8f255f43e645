// The first thing to look at: a table with a panel, a button, and pieces that move by themselves.
#pragma once

#include "engine/scene/Scene.h"

namespace app {

engine::Own<engine::Scene> makeDemo();

}  // namespace app
