// What there is to read: mail, broadcasts, the operators' notices; and what the player writes to them.
#pragma once

#include <cstdint>
#include <string>

#include "game/notices/Notices.h"

namespace game {

NOTICE(NOTIFY_HAVEMAIL_UNREAD)
NOTICE(NOTIFY_MAILQUEUEARRIVED)
NOTICE(NOTIFY_MAILJIEGUOARRIVED)
NOTICE(NOTIFY_ALLMAILSGOODS)
NOTICE(NOTIFY_GET_BROCAST_INFO)
NOTICE(NOTIFY_BROCAST_SHOW_FINISHED)
NOTICE(NOTIFY_ON_GET_NOTICE_DATA)  // the operators' notice
NOTICE(NOTIFY_VELMO_EVENT)         // the player is to be told how long he has played
struct FeedbackResult {
    std::int32_t flag = 0;  // 0: sent
    std::string description;
};
NOTICE(NOTIFY_FEEDBACK_RESULT, FeedbackResult)

}  // namespace game
