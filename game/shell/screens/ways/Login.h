// From the start of the app to the login.
#pragma once

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_LOGIN_CHOOSE, 2)
SCREEN_TYPE(UI_TYPE_UPDATE, 36)
SCREEN_TYPE(UI_TYPE_GUEST_LOGIN, 95)
SCREEN_TYPE(UI_TYPE_LOGIN_PRIVACY_TIP1, 110)
SCREEN_TYPE(UI_TYPE_LOGIN_PRIVACY_TIP2, 111)
SCREEN_TYPE(UI_TYPE_LOGIN_PRIVACY_TIP3, 112)

namespace ways {

inline constexpr Way<> Update{"UpdateUILayer"};
inline constexpr Way<> GuestLogin{"GuestLoginLayer"};
inline constexpr Way<> RightAge{"LoginPrivacyRightAgeLayer"};

}  // namespace ways
}  // namespace game
