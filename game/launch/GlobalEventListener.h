// Hears what may happen to the account at any moment, whatever the player is doing, and logs him out or shows
// him what the server says. game/notices/Login.h lists the events:
//
//     engine::notices().post(REQUEST_LOGOUT_DIRECT);
//     engine::notices().post(NOTIFY_FROM_SERVER, {"服务器将在十分钟后维护"});
#pragma once

#include "engine/base/Ref.h"

namespace game {

class GlobalEventListener : public engine::Ref {
public:
    GlobalEventListener();
};

}  // namespace game
