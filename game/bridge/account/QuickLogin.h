// A messaging service has opened the app: from its game centre, or for a friend's invitation. The account that it names
// may be another one than the player's.
//
//     QuickLogin quickLogin;                    // as long as the client runs
//     quickLogin.wakeUp()                       // the latest, until `forget`
//
// On the login screen the player is logged in with that service. An invitation waits in `GetInviteData()`.
#pragma once

#include "engine/base/Ref.h"
#include "game/shell/client/Client.h"
#include "sdk/AccountRecords.h"

namespace game {

class QuickLogin : public engine::Ref {
public:
    QuickLogin();
    ~QuickLogin() override;

    const Client::WakeUp& wakeUp() const { return wakeUp_; }
    void answer() { wakeUp_.pending = false; }
    void forget() { wakeUp_ = {}; }

    // He goes on with the other account, and logs in anew; or he stays.
    static void askToChangeAccount(OBase::OrvoPlatform to);

private:
    void DoOrvoQuickLoginCallback(const NOrvo::_tagWakeupInfo& info);

    Client::WakeUp wakeUp_;
};

}  // namespace game
