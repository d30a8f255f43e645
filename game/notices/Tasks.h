// What is told of tasks, the sign-in and the tutorial.
#pragma once

#include "game/notices/Notices.h"

namespace Murnel {
struct CRspGetQuestInfoPara;
struct CRspGetQuestPrize;
}  // namespace Murnel

namespace game {

NOTICE(NOTIFY_ON_GET_TASK_LIST)
NOTICE(NOTIFY_GETTASKDATA, Murnel::CRspGetQuestInfoPara)   // the same, with the list
NOTICE(NOTIFY_GET_TASK_REWARD, Murnel::CRspGetQuestPrize)  // also when there is none
NOTICE(NOTIFY_UPDATE_TASK_DATA)
NOTICE(NOTIFY_LOGINREWARD_GET)
NOTICE(NOTIFY_ON_NEWBIE_INFO)  // the server has noted how far the player is in the tutorial

}  // namespace game
