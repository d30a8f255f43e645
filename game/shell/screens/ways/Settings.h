// Settings, and what the player wants to know or say about his account.
#pragma once

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_SETTINGS, 38)
SCREEN_TYPE(UI_TYPE_ABOUT, 40)
SCREEN_TYPE(UI_TYPE_FEEDBACK, 41)
SCREEN_TYPE(UI_TYPE_LOG_UPLOAD, 98)
SCREEN_TYPE(UI_TYPE_REAL_NAME_REGISTER, 103)
SCREEN_TYPE(UI_TYPE_CANCELLED, 109)
SCREEN_TYPE(UI_TYPE_PERMISSION_SETTING, 113)
SCREEN_TYPE(UI_TYPE_USER_INFO_MANAGER, 114)

namespace ways {

inline constexpr Way<> Settings{"SettingsLayer"};
inline constexpr Way<> RealName{"RealNameRegisterUILayer"};

}  // namespace ways
}  // namespace game
