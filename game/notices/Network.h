// What is told of the lines to the servers. Of those that are lost during a game, Table.h tells.
#pragma once

#include "game/notices/Notices.h"

namespace game {

NOTICE(NOTIFY_PING, int)                      // milliseconds to the room server and back
NOTICE(NOTIFY_ONDISCONNECTINCHOOSEPLAYSCENE)  // the hall's line is lost
NOTICE(NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE)
NOTICE(NOTIFY_INGAME_WEAK_NETWORK_START)  // an answer to a move, or to a hello, is later than usual
NOTICE(NOTIFY_INGAME_WEAK_NETWORK_END)

// For the usage statistics (game/bridge/UserReport.h)
NOTICE(NotifyOnLoginBegin)
NOTICE(NotifyOnLoginEnd)
NOTICE(NotifyOnEnterRoomBegin)
NOTICE(NotifyOnEnterRoomEnd)
NOTICE(NotifyOnNetworkReconnectBegin)
NOTICE(NotifyOnNetworkReconnectEnd)

}  // namespace game
