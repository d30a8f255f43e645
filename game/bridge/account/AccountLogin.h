// A player logs in in two steps. A messaging service says who he is, outside of the game, and then the hall lets him in:
//
//     AccountLogin::GetInstance().Login(OrvoPlatform::Zank, this, [this](const auto& account) {
//         if (account && AccountLogin::LoginWithOrvoInfo(*account)) return;     // the hall has the word
//         ShowMenu();
//     });
//
// The service's answer goes to whoever asked last, and to nobody when he is gone. How the hall decides is told by the
// login model.
#pragma once

#include <functional>
#include <optional>

#include "engine/base/Ref.h"
#include "game/bridge/account/LoginRecord.h"
#include "game/shared/CXSingleton.h"
#include "sdk/IOrvoAccountService.h"

namespace game {

struct TCMD_LOGIN;
TCMD_LOGIN loginOf(const OBase::_tagOrvoAccountInfo& account);  // as the hall gets it

class AccountLogin : public engine::Ref,
                     public CXSingleton<AccountLogin>,
                     NOrvo::IOrvoAccountServiceObserver {
public:
    using Account = OBase::_tagOrvoAccountInfo;
    using Answer = std::function<void(const std::optional<Account>& account)>;

    AccountLogin();  // the account service is there
    ~AccountLogin() override;

    // --- The account service
    void Login(OBase::OrvoPlatform platform, engine::Ref* owner, Answer answer);
    static std::optional<Account> GetRecord();  // the account of the last login, if it can be used

    // --- The hall
    // False: nothing was sent, for there is no network (NOTIFY_ONLOGINFAILED), or the hall doesn't know such accounts.
    static bool LoginWithOrvoInfo(const Account& account, LoginHandleType how = LoginHandleType::Asked);
    static void RefreshTokenWithOrvoInfo(const Account& account);
    static void Logout();

    // With the Zank account that "testLogin" of config/accounts.plist tells. Only builds for tests have one.
    static void QuickLoginWithTempRecord();

    // The client is about to log in by itself: who sat at the table before is forgotten. Without a network the player is
    // told.
    static void autoPLSDKLogin();
    static bool checkCurNetworkState();  // without an answer the network counts as there

private:
    // On any thread
    void OnAccountLoginProc(int result, const Account* account) override;
    void OnAccountInitializeProc(int result) override;
    void OnAccessTokenRefreshed(int result, const OBase::OArray<OBase::_tagOrvoToken>&) override;
    void OnAccountLogoutProc(int result) override;
    void OnAccountResetProc(int result) override;

    const engine::Weak<AccountLogin> self_{this};
    engine::Weak<engine::Ref> owner_;
    Answer answer_;  // whoever waits for it
};

}  // namespace game
