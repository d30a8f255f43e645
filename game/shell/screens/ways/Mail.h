// What there is to read.
#pragma once

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_MAIL, 10)
SCREEN_TYPE(UI_TYPE_PURE_TEXT_MAIL, 11)
SCREEN_TYPE(UI_TYPE_HAVE_ANNEX_MAIL, 12)
SCREEN_TYPE(UI_TYPE_GAME_RECORD_MAIL, 13)
SCREEN_TYPE(UI_TYPE_NOTICE, 100)
SCREEN_TYPE(UI_TYPE_LOGIN_NOTICE, 101)

namespace ways {

inline constexpr Way<> Mail{"MailUILayer"};
inline constexpr Way<int> Notice{"NoticeUILayer"};  // 0: the latest; else the one of the login

}  // namespace ways
}  // namespace game
