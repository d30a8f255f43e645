// How a new player learns the games.
#pragma once

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_NEWBIE_GUIDE_VIEW, 55)
SCREEN_TYPE(UI_TYPE_FF_NEWBIE, 81)
SCREEN_TYPE(UI_TYPE_FF_NEWBIE_WELCOME, 82)

namespace ways {

inline constexpr Way<> Tutorial{"NewbieGuideView", "新手教程"};
inline constexpr Way<> FlipTutorial{"FFNewbieWelcomeUILayer", "翻翻棋教程"};

}  // namespace ways
}  // namespace game
