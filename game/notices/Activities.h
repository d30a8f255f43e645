// What is told of activities.
#pragma once

#include "game/notices/Notices.h"

namespace game {

NOTICE(NOTIFY_ON_QUERY_ALL_ACTIVITY)         // the activity centre has opened: which ones are there?
NOTICE(NOTIFY_ON_ALL_ACTIVITY)               // which activities run has come
NOTICE(NOTIFY_ON_QUERY_ACTIVITY, int)        // the kind; how far he is there has come
NOTICE(NOTIFY_ON_ACTIVITY_REFUSED, int)      // the kind; the player has been told why
NOTICE(NOTIFY_ON_ACTIVITY_EXTRA_IMAGE, int)  // the number of the extra activity whose picture has come
NOTICE(NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE)

}  // namespace game
