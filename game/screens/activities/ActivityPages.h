// What the activity centre shows in its panel, by the kind of the activity. The kinds from 1001 on are standing notices in one
// of its sections, and extra activities in the other.
#pragma once

#include "game/shell/screens/Screen.h"

namespace game {

enum NoticeKind {
    NOTICE_NO_GAMBLING = 1001,
    NOTICE_HEALTHY_PLAY,
    NOTICE_PENALTIES,
    NOTICE_NO_RESELLERS,
    NOTICE_PAYMENT_LIMITS
};

struct ActivityPageKind {
    int kind;
    engine::Own<Screen> (*create)(int kind);
    bool waits = false;  // until the servers have told how far the player is
    bool hasTab = true;  // false: nobody is led there now
};

const ActivityPageKind* findActivityPage(int kind);  // null: there is nothing to show
const ActivityPageKind* findNoticePage(int kind);

}  // namespace game
