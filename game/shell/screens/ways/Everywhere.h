// Screens that may lie above any other.
#pragma once

#include "game/shell/screens/eUIType.h"

namespace game {

SCREEN_TYPE(UI_TYPE_MESSAGE_BOX, 1)
SCREEN_TYPE(UI_TYPE_LOADING, 44)
SCREEN_TYPE(UI_TYPE_TOAST, 60)
SCREEN_TYPE(UI_TYPE_BROCAST, 61)
SCREEN_TYPE(UI_TYPE_NETWORK_TIPS, 104)
SCREEN_TYPE(UI_TYPE_LOBBY_RECONNECT, 115)

}  // namespace game
