// From an account of a messaging service to a login in the hall. It listens to the account service, whose answer goes to
// whoever waits for it (OrvoLogin.h); he then hands in the account:
//
//     AccountLogin login;                                // as long as the client runs
//     login.LoginWithOrvoInfo(account);                  // NOTIFY_STARTACCESS, or NOTIFY_ONLOGINFAILED without a network
//     login.RefreshTokenWithOrvoInfo(account);           // the same account, with new tokens
//
// How the login ends is told by the login model.
#pragma once

#include "engine/base/Ref.h"
#include "sdk/IOrvoAccountService.h"

namespace game {

struct TCMD_LOGIN;
TCMD_LOGIN loginOf(const OBase::_tagOrvoAccountInfo& account);  // as the hall gets it

class AccountLogin : public engine::Ref, NOrvo::IOrvoAccountServiceObserver {
public:
    AccountLogin();
    ~AccountLogin() override;

    void LoginWithOrvoInfo(const OBase::_tagOrvoAccountInfo& account);  // a guest's leads nowhere
    void RefreshTokenWithOrvoInfo(const OBase::_tagOrvoAccountInfo& account);

    // The login screen is about to log in by itself: who sat at the table before is forgotten. False without a network.
    static bool autoPLSDKLogin();

private:
    void OnAccountLoginProc(int result, const OBase::_tagOrvoAccountInfo* account) override;  // on any thread
    void OnOrvoLoginResult(bool success);

    const engine::Weak<AccountLogin> self_{this};
};

}  // namespace game
