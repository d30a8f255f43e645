// What is told of friends and rank lists.
#pragma once

#include <cstdint>

#include "game/notices/Notices.h"

namespace MailMsgPara {
struct CRspFetchGiftMailLimit;
struct CRspPresentGiftToFriend;
}  // namespace MailMsgPara

namespace game {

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

// --- Ranks

NOTICE(NOTIFY_RANKUP_DATA, int)  // his place in this week's list, which is kept after that
NOTICE(NOTIFY_RANKSUCCESS)
NOTICE(NOTIFY_RANKSUCCESSWORLD)

}  // namespace game
