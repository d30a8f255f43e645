/*
 * Passes the shell's wishes on to the network gateway, the models and two account helpers. The
 * helpers exist only between startNetwork and stopNetwork; outside that span a login, new tokens
 * or a wake-up's answer is silently ignored. Switches, white list and tips are asked of the shared
 * models directly and do not depend on the helpers.
 */
#include "game/client/OnlineClient.h"

#include "game/bridge/NetManager.h"
#include "game/bridge/room/UserManager.h"
#include "game/models/Models.h"
#include "game/models/WhiteListModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/settings/player/UserSettingInfo.h"

namespace game {
namespace {

NetManager& net() {
    return NetManager::sharedNetManager();
}

}  // namespace

OnlineClient::OnlineClient() {
    installModels();
}

void OnlineClient::startNetwork() {
    // The gateway starts before the two helpers, and stopNetwork takes them down in reverse, so
    // neither of them outlives it.
    net().Initialize();
    account_.emplace();
    quickLogin_.emplace();
}

void OnlineClient::stopNetwork() {
    quickLogin_.reset();
    account_.reset();
    NetManager::Finalize();
}

// --- the splash

void OnlineClient::requestSwitches() {
    FeatureSwitches::GetInstance().GetCGI();
}
void OnlineClient::requestWhiteList() {
    WhiteListModel::GetInstance().GetWhiteList();
}
void OnlineClient::useDefaultSwitches() {
    FeatureSwitches::GetInstance().CGITimeOut();
}

// --- the account

bool OnlineClient::switchesArrived() const {
    return FeatureSwitches::GetInstance().m_bCgiReceived;
}
bool OnlineClient::logsInByItself() const {
    return FeatureSwitches::GetInstance().m_bOrvoAutoLogin;
}
bool OnlineClient::refreshesLoginInForeground() const {
    return FeatureSwitches::GetInstance().m_bForegroundOrvoAutoLogin;
}
void OnlineClient::forgetPlayer() {
    // Sets the uin to 0 and sends no message itself; the reset goes out from logOut.
    PlayerModel::GetInstance().SetMyUin(0);
}
void OnlineClient::logInStoredAccount() {
    // A static call, so unlike logIn it is not held back when account_ is empty.
    AccountLogin::autoPLSDKLogin();
}
void OnlineClient::logIn(const OBase::_tagOrvoAccountInfo& account) {
    if (account_) account_->LoginWithOrvoInfo(account);
}
void OnlineClient::useNewTokens(const OBase::_tagOrvoAccountInfo& account) {
    if (account_) account_->RefreshTokenWithOrvoInfo(account);
}
void OnlineClient::logOut() {
    // The wake-up is dropped before the reset is sent, so it isn't left over for the next login.
    forgetWakeUp();
    net().OnSendMessage(CS_TAMBOHALL_RESET);
}
std::string OnlineClient::tip(std::string_view key) {
    return PlayerModel::GetInstance().getTips(key);
}

// --- a messaging service has opened the app

Client::WakeUp OnlineClient::wakeUp() const {
    // Without the helper the shell gets a default WakeUp, so it needn't ask whether the network
    // runs.
    return quickLogin_ ? quickLogin_->wakeUp() : WakeUp{};
}
void OnlineClient::answerWakeUp() {
    if (quickLogin_) quickLogin_->answer();
}
void OnlineClient::forgetWakeUp() {
    if (quickLogin_) quickLogin_->forget();
}

// --- what screens want anew

void OnlineClient::requestItems() {
    // The shell gets no result from this call, nor from requestTasks; both only send a command.
    net().OnSendMessage(CS_TAMBOHALL_FETCH_MY_ITEM);
}
void OnlineClient::requestTasks() {
    net().OnSendMessage(CS_TAMBOHALL_QUERY_TASK_LIST);
}

// --- the app leaves, comes back, and ends

void OnlineClient::enterBackground() {
    net().enterBackground();
}
void OnlineClient::enterForeground() {
    net().enterForeground();
}
void OnlineClient::forgetSeats() {
    // Renews the shared manager instead of calling CleanUsers, so don't keep a ZozuvUser pointer
    // across this call.
    UserManager::Renew();
}
void OnlineClient::forgetFormations() {
    UserSettingInfo::purgeSharedUserDefault();
}

}  // namespace game
