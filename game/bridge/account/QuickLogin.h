// A messaging service has opened the app: from its game centre, or for a friend's invitation. The account that it names
// may be another one than the player's; then he is asked whether he wants to change.
//
//     QuickLogin::Renew();                               // at launch: listens from now on
//     QuickLogin::GetInstance().wakeUp().kinds           // how the player has come, until `forget`
//
// NOTIFY_ON_WAKEUP tells the login screen, which goes on with that service. An invitation waits here until the player is
// in, and whoever then takes it brings him to his friend.
#pragma once

#include <optional>

#include "engine/base/Ref.h"
#include "game/shared/CXSingleton.h"
#include "sdk/AccountRecords.h"

namespace game {

struct WakeUp {
    enum Kind {
        ZankCentre = 0x02,
        LurviCentre = 0x04,
        Zank = 0x10,
        Lurvi = 0x20
    };  // as the servers are told
    unsigned kinds = 0;
    OBase::OrvoPlatform platform{};
    std::string openid{};
    bool pending = false;  // nobody has answered it yet
};

struct Invitation {
    std::uint32_t inviter = 0, scene = 0;
    std::uint16_t room = 0, server = 0;
};

class QuickLogin : public engine::Ref, public CXSingleton<QuickLogin> {
public:
    QuickLogin();

    const WakeUp& wakeUp() const { return wakeUp_; }
    void answer() { wakeUp_.pending = false; }
    void forget() { wakeUp_ = {}; }
    std::optional<Invitation> takeInvitation() { return std::exchange(invitation_, {}); }

    // He is logged in with another account. The answer is told as NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK or _CANCEL.
    static void askToChangeAccount(OBase::OrvoPlatform to);

private:
    void DoOrvoQuickLoginCallback(const NOrvo::_tagWakeupInfo& info);

    WakeUp wakeUp_;
    std::optional<Invitation> invitation_;
};

}  // namespace game
