// Activities and their pages.
#pragma once

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_ACTIVITY, 62)
SCREEN_TYPE(UI_TYPE_ACTIVITY_SPEC_LOGIN, 63)
SCREEN_TYPE(UI_TYPE_ACTIVITY_ACC_LOGIN, 64)
SCREEN_TYPE(UI_TYPE_ACTIVITY_CHARGE, 66)
SCREEN_TYPE(UI_TYPE_ACTIVITY_KEY_EXCHANGE, 70)
SCREEN_TYPE(UI_TYPE_ACTIVITY_FIRST_CHARGE, 71)
SCREEN_TYPE(UI_TYPE_ACTIVITY_COMMENT, 72)
SCREEN_TYPE(UI_TYPE_ACTIVITY_MONTH_CARD, 73)
SCREEN_TYPE(UI_TYPE_ACTIVITY_LIMIT_TOTAL_CHARGE, 74)
SCREEN_TYPE(UI_TYPE_ACTIVITY_TASK, 75)
SCREEN_TYPE(UI_TYPE_ACTIVITY_REAL_NAME, 76)
SCREEN_TYPE(UI_TYPE_ACTIVITY_DOWNLOAD_HALL_REWARD, 77)
SCREEN_TYPE(UI_TYPE_ACTIVITY_MOBILE_LOGIN_REWARD, 78)
SCREEN_TYPE(UI_TYPE_ACTIVITY_EXTRA, 79)
SCREEN_TYPE(UI_TYPE_ACTIVITY_NOTICE, 102)

enum class Activities { All, Vip };

struct ActivityCentre {
    ActivityCentre(Activities which, int tab = 0) : which(which), tab(tab) {}
    Activities which;
    int tab;  // the kind of activity that it opens with; the first where that has none
};

namespace ways {

inline constexpr Way<ActivityCentre> Activity{"ActivityUILayer"};

}  // namespace ways
}  // namespace game
