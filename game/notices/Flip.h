// What is told of the flip variant. Most else that happens at its table is told by Table.h, as in the other modes.
#pragma once

#include "game/notices/Notices.h"

namespace game {

NOTICE(NOTIFY_ON_FF_GAME_SETTING)
NOTICE(NOTIFY_ON_FF_GAME_STATE_INFO)
NOTICE(NOTIFY_ON_FF_GAME_START)
NOTICE(NOTIFY_ON_FF_GAME_ACTION)
NOTICE(NOTIFY_ON_FF_GAME_END)
NOTICE(NOTIFY_ON_FF_SIDE_RESOLVE)
NOTICE(NOTIFY_ON_FF_OPEN_CHESS)
NOTICE(NOTIFY_ON_FF_MOVE_CHESS)
NOTICE(NOTIFY_ON_FF_CHESS_STEP)
NOTICE(NOTIFY_ON_FF_OFFLINE)
NOTICE(NotifyOnFanfanNextTurn)

}  // namespace game
