// The tables where games are played.
#pragma once

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_GAME_CONTROLLER, 21)
SCREEN_TYPE(UI_TYPE_FANFAN_GAME, 80)

namespace ways {

inline constexpr Way<> Table{"GameController"};
inline constexpr Way<> FlipTable{"FanfanGameUILayer"};

}  // namespace ways
}  // namespace game
