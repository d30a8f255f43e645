// What is told of questions to the servers (game/bridge/NetManager.h).
#pragma once

#include <cstdint>

#include "game/notices/Notices.h"

namespace game {

class Request;

NOTICE(NOTIFY_ON_QUESTION, std::int32_t)  // the request that has been asked, or has its end
NOTICE(NOTIFY_ON_REFUSAL, Request)        // what a server has refused without saying more; the other follows

}  // namespace game
