// Hears what may happen to the account at any moment, whatever the player is doing, and logs him out or shows
// him what the server says. The gateway and the screens raise the events (engine/loop/Signals.h):
//
//     signals().raise("REQUEST_LOGOUT_DIRECT");
//     signals().raise("NOTIFY_FROM_SERVER", std::string("服务器将在十分钟后维护"));
//
//     REQUEST_LOGOUT, REQUEST_LOGOUT_BLOCK   out, with the server's text or that he logged in elsewhere
//     REQUEST_LOGOUT_DIRECT                  out, without a word
//     REQUEST_LOGOUT_DIRECT_LRV_LOGIN        out, and in again with that service
//     REQUEST_LOGOUT_DIRECT_Zank_LOGIN
//     NOTIFY_FROM_SERVER                     the server's text
//     NOTIFY_CENTER_CONTROL_FORBID           out, for he may not play until then (seconds since the epoch)
//
// A text travels as std::string.
#pragma once

#include <string>

#include "sdk/AccountRecords.h"

namespace game {

class GlobalEventListener {
public:
    GlobalEventListener();
    GlobalEventListener(const GlobalEventListener&) = delete;
    GlobalEventListener& operator=(const GlobalEventListener&) = delete;
    ~GlobalEventListener();

    static void clearLoginRecord();  // the stored account, and the consent to log in
    // Back to the login screen; with a service, in again at once.
    static void onLogout(OBase::OrvoPlatform next = OBase::OrvoPlatform::None);
};

}  // namespace game
