// What is told of formations.
#pragma once

#include "game/notices/Notices.h"

namespace game {

NOTICE(NOTIFY_ON_LAYOUT_FUNCTION)

}  // namespace game
