// How a new player learns the games.
#pragma once

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_NEWBIE_GUIDE_VIEW, 55)
SCREEN_TYPE(UI_TYPE_FF_NEWBIE, 81)
SCREEN_TYPE(UI_TYPE_FF_NEWBIE_WELCOME, 82)

namespace ways {

inline constexpr Way<> Tutorial{"NewbieGuideView"};
inline constexpr Way<> FlipTutorial{"FFNewbieWelcomeUILayer"};

}  // namespace ways
}  // namespace game
