// The client, put together: the shell with its screens below, the network gateway and the models beside it.
//
//     useClient(std::make_unique<OnlineClient>());     // then launch (game/shell/launch/AppDelegate.h)
//
// It answers what the shell asks, and nothing else; a screen or a model that is new needs a line here only when the
// shell itself wants to know of it.
#pragma once

#include <optional>

#include "game/bridge/account/AccountLogin.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/shell/client/Client.h"

namespace game {

class OnlineClient : public Client {
public:
    OnlineClient();

    void startNetwork() override;

    void requestSwitches() override;
    void requestWhiteList() override;
    void useDefaultSwitches() override;

    bool switchesArrived() const override;
    bool logsInByItself() const override;
    void forgetPlayer() override;
    void logInStoredAccount() override;
    void logIn(const OBase::_tagOrvoAccountInfo& account) override;
    void logOut() override;
    std::string tip(std::string_view key) override;

    WakeUp wakeUp() const override;
    void answerWakeUp() override;
    void forgetWakeUp() override;
    void askToChangeAccount(OBase::OrvoPlatform to) override { QuickLogin::askToChangeAccount(to); }

    void requestItems() override;
    void requestTasks() override;

    void enterBackground() override;
    void enterForeground() override;

    void forgetSeats() override;
    void forgetFormations() override;
    void stopNetwork() override;

    bool refreshesLoginInForeground() const override;
    void useNewTokens(const OBase::_tagOrvoAccountInfo& account) override;

private:
    std::optional<AccountLogin> account_;  // while the network runs
    std::optional<QuickLogin> quickLogin_;
};

}  // namespace game
