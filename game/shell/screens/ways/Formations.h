// Where formations are made, chosen and unlocked.
#pragma once

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_LAYOUT, 19)
SCREEN_TYPE(UI_TYPE_LAYOUT_POPUP, 32)
SCREEN_TYPE(UI_TYPE_LAYOUT_UNLOCK_CONFIRM, 91)
SCREEN_TYPE(UI_TYPE_LAYOUT_UNLOCK_SUC, 92)

namespace ways {

inline constexpr Way<> Formations{"LayoutUILayer"};
inline constexpr Way<> FormationChoice{"LayoutPopupUILayer"};
inline constexpr Way<> FormationUnlocked{"LayoutUnlockSucUILayer"};

}  // namespace ways
}  // namespace game
