// What happens in the client, and what is told of it. Whoever knows posts, whoever shows or keeps it observes
// (engine/loop/Notices.h); a screen names its handlers in its plan.
//
//     engine::notices().post(NOTIFY_GET_PLAYER_INFO, uin);
//     .notices = {{NOTIFY_GET_PLAYER_INFO, &FriendUILayer::OnPlayerInfo}}
//
// A new notice gets a row here: its name, and what it carries if it carries something.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "engine/loop/Notices.h"

namespace OBase {
enum class OrvoPlatform : std::int32_t;
}
namespace MailMsgPara {
struct CRspFetchGiftMailLimit;
struct CRspPresentGiftToFriend;
}  // namespace MailMsgPara

namespace game {

#define NOTICE(name, ...) inline constexpr engine::Notice<__VA_ARGS__> name{#name};

// --- The app and its screens

NOTICE(NOTIFY_ONCLIENTOFFLINE)  // to the background
NOTICE(NOTIFY_ONCLIENTONLINE)   // and back
NOTICE(NOTIFY_ON_UI_LAYER_SHOW)
NOTICE(NOTIFY_ON_UI_LAYER_HIDE)
NOTICE(NOTIFY_ON_UPDATE_END)  // nothing is left to update, and the player may log in
NOTICE(NOTIFY_ON_QUIT)        // the player ends the app
// He doesn't want the new version that is being loaded.
NOTICE(NOTIFY_CANCELDOWNLOADAPK)
NOTICE(NOTIFY_REQUESTVIPINFO)
// It is known which features are on, from the network or by default.
NOTICE(NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS)

// --- Login and account

NOTICE(NOTIFY_STARTACCESS)                    // the account has gone to the hall
NOTICE(NOTIFY_ONLOGINSUCCESS, std::uint32_t)  // who has come; once a login
NOTICE(NOTIFY_ONLOGINFAILED, std::string)     // why not, for the player; may be empty
// The messaging service's app can't log him in: it is missing or too old, or it hasn't opened.
NOTICE(NOTIFY_LRVNOTINSTALL)
NOTICE(NOTIFY_LRVNOTSUPPORTAPI)
NOTICE(NOTIFY_LRVLOGINSTARTFAILED)
NOTICE(NOTIFY_ZankNOTINSTALL)
NOTICE(NOTIFY_ZankNOTSUPPORTAPI)
NOTICE(NOTIFY_ON_PLAYER_CHANGED)  // somebody else plays now: nothing of the last one may be shown to him
// A messaging service has opened the app, for the account that he has here or for none.
NOTICE(NOTIFY_ON_WAKEUP, OBase::OrvoPlatform)
// It was for another account, and he goes on with that service; or he stays.
NOTICE(NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK, OBase::OrvoPlatform)
NOTICE(NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_CANCEL)
NOTICE(NOTIFY_ON_DADUVIDUVI_CHANGE_PRIVACY_AGREE_STATE)
NOTICE(REQUEST_GUEST_LOGIN)  // he knows what a guest lacks, and wants to go on as one

// What may happen to the account at any moment, in the server's words. They may be empty.
struct ServerWord {
    std::string text{};
    std::int32_t code = 0;  // its reason
};
NOTICE(REQUEST_LOGOUT, ServerWord)        // out, for he has logged in elsewhere, say
NOTICE(REQUEST_LOGOUT_BLOCK, ServerWord)  // out, for he is blocked
NOTICE(REQUEST_LOGOUT_DIRECT)             // out, without a word
NOTICE(REQUEST_LOGOUT_DIRECT_LRV_LOGIN)   // out, and in again with that service
NOTICE(REQUEST_LOGOUT_DIRECT_Zank_LOGIN)
NOTICE(NOTIFY_CENTER_CONTROL_FORBID, ServerWord)  // he may not play until then (seconds since the epoch)
NOTICE(NOTIFY_FROM_SERVER, ServerWord)            // something to read

// --- The network

NOTICE(NOTIFY_PING, int)                      // milliseconds to the room server and back
NOTICE(NOTIFY_ONDISCONNECTINCHOOSEPLAYSCENE)  // the hall's line is lost
NOTICE(NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE)
NOTICE(NOTIFY_ON_QUESTION, std::int32_t)      // the request that has been asked, or has its end (NetManager.h)
NOTICE(NOTIFY_INGAME_WEAK_NETWORK_START)  // a move is without an answer for three seconds
NOTICE(NOTIFY_INGAME_WEAK_NETWORK_END)

// For the usage statistics (game/bridge/UserReport.h)
NOTICE(NotifyOnLoginBegin)
NOTICE(NotifyOnLoginEnd)
NOTICE(NotifyOnEnterRoomBegin)
NOTICE(NotifyOnEnterRoomEnd)
NOTICE(NotifyOnNetworkReconnectBegin)
NOTICE(NotifyOnNetworkReconnectEnd)

// --- Players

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

// --- Friends

NOTICE(NOTIFY_RANKUPDATE_UI)  // names and levels of a list; the next one follows
NOTICE(NOTIFY_GET_FRIENDLIST)
NOTICE(NOTIFY_FRIEND_REDPOINT)
NOTICE(NOTIFY_FRIEND_YIJIAN_SUCCESS)          // all applications are answered
NOTICE(NOTIFY_FRIEND_INVITE_LISTVIEW_UPDATE)  // a friend has declined
NOTICE(NOTIFY_FRIEND_GROUP_MEMBER_ENTER_ROOM)
NOTICE(NOTIFY_FRIEND_GROUP_MEMBER_LEAVE_ROOM)
NOTICE(NOTIFY_FRIEND_GROUP_MEMBER_READY)
NOTICE(NOTIFY_FRIEND_GROUP_SHOW_MATCHING)
NOTICE(NOTIFY_GET_TO_FRIEND_LIMIT, MailMsgPara::CRspFetchGiftMailLimit)
struct CoinsSent {
    std::uint32_t uin = 0;    // to whom
    std::int32_t result = 0;  // 0: sent
    const MailMsgPara::CRspPresentGiftToFriend& reply;
};
NOTICE(NOTIFY_ON_SEND_COIN, CoinsSent)

// --- The way into a room

struct OnlineNumber {
    std::int32_t scene = 0, players = 0;
};
NOTICE(NOTIFY_UPDATE_ONLINENUM, OnlineNumber)  // once a scene
NOTICE(NOTIFY_ON_GET_ONLINE_PLAYERINFO)        // all of them
NOTICE(NOTIFY_ON_ENTER_ROOM_SUCCESS)
NOTICE(NOTIFY_ONENTERROOM_LOCKED)  // another game holds the player
NOTICE(NOTIFY_ONLEAVEROOM)
NOTICE(NOTIFY_MATCH_ENTRANCE)  // the matches, or the level that opens them, may have changed

// --- The table

struct TableChat {
    std::uint32_t uin = 0;
    std::span<const std::uint8_t> text;
};
NOTICE(NOTIFY_ONCHATMSG, TableChat)
NOTICE(send_chat_message,
       std::string)  // the player says it: a phrase, own words, or "@" and the number of an emoji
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

// The game there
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

// After a lost line
NOTICE(NOTIFY_ONDISCONNECT)
NOTICE(NOTIFY_RECONNECTOK_GAMECONTINUE)
NOTICE(NOTIFY_RECONNECTGAMEISFINISH)
NOTICE(NOTIFY_RECONNECTOK_STOPMATCH)

// --- The flip variant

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
struct FFStandUp {
    int error = 0, seat = 0;
};
NOTICE(NOTIFY_FF_USER_STANDUP, FFStandUp)
NOTICE(NotifyOnFanfanNextTurn)

// --- Formations

NOTICE(NOTIFY_ON_LAYOUT_FUNCTION)

// --- Items, store, payments

NOTICE(NOTIFY_ONFETCHMYITEMMSG)  // what the player owns has come
NOTICE(NOTIFY_ON_GET_ITEM_LIST)
NOTICE(NOTIFY_ON_BUY_COIN)
NOTICE(NOTIFY_ONBUYCOINS)
NOTICE(NOTIFY_ONBUYCARD)
enum class Purchase { Goods, Renewal };
NOTICE(NOTIFY_ONGOODSPAY, Purchase)
NOTICE(NOTIFY_ON_PAY_SUCCESS)
NOTICE(NOTIFY_ON_SELL_ITEM)
struct Wearing {
    std::int32_t result = 0;  // 0: done
    bool worn = false;        // or taken off
};
NOTICE(NOTIFY_ON_LIRRAMSG_FITONITEM, Wearing)
struct CouponMarketAnswer {
    std::int32_t command = 0;  // DQMarketCommand
    std::int32_t result = 0;   // 0: done
};
NOTICE(NOTIFY_ON_DQ_MARKET, CouponMarketAnswer)
NOTICE(NOTIFY_ON_LIRRAMSG_MERGEFRAGMENT)
NOTICE(NOTIFY_ON_USE_ITEM_CLEAR_NEG_SCORE)
NOTICE(NOTIFY_UPDATE_SECONDCHOOSESCNE)

// --- Tasks, mail, ranks, broadcasts, rewards

NOTICE(NOTIFY_ON_GET_TASK_LIST)
NOTICE(NOTIFY_ON_GET_TASK_REWARD)
NOTICE(NOTIFY_UPDATE_TASK_DATA)
NOTICE(NOTIFY_HAVEMAIL_UNREAD)
NOTICE(NOTIFY_MAILQUEUEARRIVED)
NOTICE(NOTIFY_MAILJIEGUOARRIVED)
NOTICE(NOTIFY_ALLMAILSGOODS)
NOTICE(NOTIFY_RANKSUCCESS)
NOTICE(NOTIFY_RANKSUCCESSWORLD)
NOTICE(NOTIFY_GET_BROCAST_INFO)
NOTICE(NOTIFY_BROCAST_SHOW_FINISHED)
NOTICE(NOTIFY_ON_GET_NOTICE_DATA)  // the operators' notice
NOTICE(NOTIFY_VELMO_EVENT)         // the player is to be told how long he has played
NOTICE(NOTIFY_LOGINREWARD_GET)
NOTICE(NOTIFY_ON_NEWBIE_INFO)  // the server has noted how far the player is in the tutorial
struct FeedbackResult {
    std::int32_t flag = 0;  // 0: sent
    std::string description;
};
NOTICE(NOTIFY_FEEDBACK_RESULT, FeedbackResult)

// --- Activities, sharing, replays

NOTICE(NOTIFY_ON_QUERY_ALL_ACTIVITY)         // the activity centre has opened: which ones are there?
NOTICE(NOTIFY_ON_ALL_ACTIVITY)               // which activities run has come
NOTICE(NOTIFY_ON_ACTIVITY_REFUSED, int)      // the kind; the player has been told why
NOTICE(NOTIFY_ON_ACTIVITY_EXTRA_IMAGE, int)  // the number of the extra activity whose picture has come
NOTICE(NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE)
NOTICE(NOTIFY_ON_QUERY_ACTIVITY_SPEC_LOGIN)
NOTICE(NOTIFY_ON_QUERY_ACTIVITY_ACC_LOGIN)
NOTICE(NOTIFY_ON_QUERY_ACTIVITY_VIP_LEVEL)
NOTICE(NOTIFY_ON_QUERY_ACTIVITY_CHARGE)
NOTICE(NOTIFY_ON_QUERY_ACTIVITY_TICKET)
NOTICE(NOTIFY_ON_QUERY_ACTIVITY_DIAMOND)
NOTICE(NOTIFY_ON_QUERY_ACTIVITY_KEY_EXCHANGE)
NOTICE(NOTIFY_ON_QUERY_ACTIVITY_LIMIT_TOTAL_CHARGE)
NOTICE(NOTIFY_ON_QUERY_ACTIVITY_COMMENT)
NOTICE(NOTIFY_ON_SHARE_SUCCESS)
NOTICE(NOTIFY_ON_SHARE_ERROR, int)  // why, as the messaging service counts
NOTICE(NOTIFY_ON_CHECK_CHANGE)      // a stored game has been ticked
NOTICE(NOTIFY_ON_REVIEW_CHANGED)    // games have come or gone among the stored ones
NOTICE(NOTIFY_ON_REVIEW_SAVED)      // the last game is among those that the player keeps

#undef NOTICE

}  // namespace game
