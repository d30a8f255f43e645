// What is told at the table. The flip variant has more of its own (Flip.h).
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "game/notices/Notices.h"

namespace game {

struct TableChat {
    std::uint32_t uin = 0;
    std::span<const std::uint8_t> text;
};
NOTICE(NOTIFY_ONCHATMSG, TableChat)
// The player says it: a phrase, own words, or "@" and the number of an emoji.
NOTICE(send_chat_message, std::string)
NOTICE(NOTIFY_ONCHANGETABLESUCCESS)
NOTICE(NOTIFY_ON_USER_ENTER_BEFORE_ME)
NOTICE(NOTIFY_ON_USER_ENTER_AFTER_ME)
NOTICE(NOTIFY_ON_USER_READY)
NOTICE(NOTIFY_RECONNECTOK_PLAYERSTAND, int)  // the seat that is empty now; -1: mine, while my line was lost
NOTICE(NOTIFY_GAMEUSER_OFFLINE, std::uint32_t)
NOTICE(NOTIFY_GAMEUSER_RELOGIN, std::uint32_t)
NOTICE(NOTIFY_ONMULTILOGIN_INGAME)
NOTICE(NOTIFY_ON_GAME_PLAYER_MONEY_CHANGED)
struct CoinGift {
    std::int32_t times = 0, amount = 0, mostTimes = 0;
};
NOTICE(NOTIFY_ONCALLPLAYER, CoinGift)  // the system helps out with coins
NOTICE(NOTIFY_QIPAN_SUOXIAO)           // the board is to be small again

// --- The game

NOTICE(NOTIFY_ON_SID_ROOM_TYPE)
NOTICE(NOTIFY_ON_GAME_CONTEXT)
NOTICE(NOTIFY_ON_MOVE_RESULT)
NOTICE(NOTIFY_ON_PLAYER_TIMEOUT)
NOTICE(NOTIFY_ON_TIME_LEFT)
NOTICE(NOTIFY_ON_GAME_OVER)
NOTICE(NOTIFY_ON_GAMEEND)
NOTICE(NOTIFY_ON_GAME_CONTINUE)
NOTICE(NOTIFY_QIPAO_SEATID, int)  // the seat whose player wants another game
NOTICE(NOTIFY_ENTERREADYLAYER)    // all do

// The tracker's counts, or the kind of piece that the player is counting now; 0: none
NOTICE(NOTIFY_ON_RECORD_CHESS, int)

// --- After a lost line

NOTICE(NOTIFY_ONDISCONNECT)
NOTICE(NOTIFY_RECONNECTFAILED)  // by the hall, or at the table; his game may still run
NOTICE(NOTIFY_RECONNECTOK_GAMECONTINUE)
NOTICE(NOTIFY_RECONNECTGAMEISFINISH)
NOTICE(NOTIFY_RECONNECTOK_STOPMATCH)

}  // namespace game
