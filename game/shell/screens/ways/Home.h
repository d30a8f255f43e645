// The home screen, and what greets the player there.
#pragma once

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_HOME, 3)
SCREEN_TYPE(UI_TYPE_TASK, 22)
SCREEN_TYPE(UI_TYPE_LOGIN_REWARD, 33)

namespace ways {

inline constexpr Way<> Home{"HomeUILayer"};  // or back to it, where it waits behind another screen
inline constexpr Way<> SignIn{"LoginRewardUILayer"};
inline constexpr Way<> Tasks{"TaskUILayer"};

}  // namespace ways
}  // namespace game
