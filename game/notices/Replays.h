// What remains of games: the stored ones, and what is shared with friends.
#pragma once

#include "game/notices/Notices.h"

namespace game {

NOTICE(NOTIFY_ON_SHARE_SUCCESS)
NOTICE(NOTIFY_ON_SHARE_ERROR, int)  // why, as the messaging service counts
NOTICE(NOTIFY_ON_CHECK_CHANGE)      // a stored game has been ticked
NOTICE(NOTIFY_ON_REVIEW_CHANGED)    // games have come or gone among the stored ones
NOTICE(NOTIFY_ON_REVIEW_SAVED)      // the last game is among those that the player keeps
NOTICE(NOTIFY_ON_REVIEW_NOT_SAVED)  // there is no room for it

}  // namespace game
