// What is told of players, the one here among them.
#pragma once

#include <cstdint>

#include "game/notices/Notices.h"

namespace game {

NOTICE(NOTIFY_GET_PLAYER_INFO, std::uint32_t)  // whose profile has come; the next one goes before it
NOTICE(NOTIFY_VOVIDADUDTIMEUPDATE)             // a profile, or the servers' time
NOTICE(NOTIFY_ON_COIN_CHANGE)                  // my coins or diamonds
NOTICE(NOTIFY_UPDATE_GAMERESULT)               // my level and games
NOTICE(NOTIFY_LOGINREWARD_REFRESH_PLATFORM)    // my privileges for how I came
NOTICE(NOTIFY_GET_PLAYER_STATUS_SUCCESS)       // how the players of a list came
NOTICE(NOTIFY_ON_VIP_OPEN_MAIL_SUCCESS)        // I have opened my VIP invitation
struct HeadPicture {
    std::int32_t rankList = 0;  // that is shown now
    std::uint32_t uin = 0;
};
NOTICE(NOTIFY_GETRANKHEADURL_SUCCESS, HeadPicture)
NOTICE(NOTIFY_GETLRVHEADURL_SUCCESS, int)  // the seat at the table whose picture has come

}  // namespace game
