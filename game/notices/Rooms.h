// What is told on the way into a room.
#pragma once

#include <cstdint>

#include "game/notices/Notices.h"

namespace game {

struct OnlineNumber {
    std::int32_t scene = 0, players = 0;
};
NOTICE(NOTIFY_UPDATE_ONLINENUM, OnlineNumber)  // once a scene
NOTICE(NOTIFY_ON_GET_ONLINE_PLAYERINFO)        // all of them
NOTICE(NOTIFY_ON_ENTER_ROOM_SUCCESS)
NOTICE(NOTIFY_ONENTERROOM_LOCKED)  // another game holds the player
NOTICE(NOTIFY_ONLEAVEROOM)
NOTICE(NOTIFY_MATCH_ENTRANCE)  // the matches, or the level that opens them, may have changed

}  // namespace game
