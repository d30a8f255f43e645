// What is told of logins and the account.
#pragma once

#include <cstdint>
#include <string>

#include "game/notices/Notices.h"

namespace OBase {
enum class OrvoPlatform : std::int32_t;
}

namespace game {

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
NOTICE(REQUEST_LOGIN_AGAIN, ServerWord)   // out, and in again once he has read it: his login has expired
NOTICE(REQUEST_LOGOUT_DIRECT)             // out, without a word
NOTICE(REQUEST_LOGOUT_DIRECT_LRV_LOGIN)   // out, and in again with that service
NOTICE(REQUEST_LOGOUT_DIRECT_Zank_LOGIN)
NOTICE(NOTIFY_CENTER_CONTROL_FORBID, ServerWord)  // he may not play until then (seconds since the epoch)
NOTICE(NOTIFY_FROM_SERVER, ServerWord)            // something to read

}  // namespace game
