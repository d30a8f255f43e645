#include "game/bridge/account/AccountLogin.h"

#include <algorithm>

#include "engine/loop/MainQueue.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/notices/Notices.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/scenes/MainController.h"
#include "game/shell/screens/OrvoLogin.h"
#include "game/shell/screens/UIManager.h"
#include "game/text/StringParser.h"
#include "hall/log/Log.h"
#include "host/Host.h"

namespace game {
namespace {

using OBase::_tagOrvoToken;
using OBase::OrvoPlatform;
using Account = OBase::_tagOrvoAccountInfo;

std::string tokenOf(const Account& account, _tagOrvoToken::Type type) {
    const auto token = std::ranges::find(account.tokens, type, &_tagOrvoToken::type);
    return token == account.tokens.end() ? "" : token->value;
}

template <std::size_t Capacity>
void setText(std::array<char, Capacity>& field, const std::string& text) {
    text.copy(field.data(), Capacity - 1);
}

// Without an answer the network counts as there.
bool checkCurNetworkState() {
    return host::call<bool>("com/varnok/kwpt/PembaZIVO/ActivityMain", "isNetworkAvailable").value_or(true);
}

void tellNoNetwork() {
    engine::notices().post(NOTIFY_ONLOGINFAILED, textOf("login_network_error"));
}

void later(std::function<void()> call) {
    engine::mainQueue().post(std::move(call));
}

void beginLogin() {
    TableSession::GetInstance().resetAllPlayerOnlineInfo();
    LoginInfoManager::GetInstance().m_bLoginSuccessPosted = false;
}

}  // namespace

TCMD_LOGIN loginOf(const Account& account) {
    const bool isZank = account.platform == OrvoPlatform::Zank;
    const bool isLurvi = account.platform == OrvoPlatform::Lurvi;
    TCMD_LOGIN command;
    command.byPlatform = isZank ? TCMD_LOGIN::Zank : isLurvi ? TCMD_LOGIN::Lurvi : TCMD_LOGIN::Other;
    setText(command.szOpenID, account.openid);
    setText(command.szAccessToken, tokenOf(account, _tagOrvoToken::Access));
    setText(command.szPf, account.pf);
    setText(command.szPfKey, account.pfKey);
    setText(command.szPayToken, tokenOf(account, isZank ? _tagOrvoToken::Pay : _tagOrvoToken::Access));
    return command;
}

AccountLogin::AccountLogin() {
    auto* accounts = NOrvo::FindService<NOrvo::IOrvoAccountService>();
    if (!accounts) {
        hall::log(hall::LogLevel::Error, "Zozuv", "GetAccountService Error");
        return;
    }
    accounts->Initialize(OBase::encode(NOrvo::_tagPlsdkAccountInitInfo{.first = 0xFFFFFF}));
    accounts->AddObserver(this);
}

AccountLogin::~AccountLogin() {
    if (auto* accounts = NOrvo::FindService<NOrvo::IOrvoAccountService>()) accounts->RemoveObserver(this);
}

void AccountLogin::LoginWithOrvoInfo(const Account& account) {
    beginLogin();
    if (account.platform == OrvoPlatform::Guest) return;

    auto& stored = LoginInfoManager::GetInstance();
    const LoginType type = account.platform == OrvoPlatform::Lurvi ? LoginType::Lurvi : LoginType::Zank;
    if (stored.getLoginType() != type) stored.setLoginType(LoginType::None);
    if (!checkCurNetworkState()) return later([] { tellNoNetwork(); });

    stored.useAccount(type, account.openid, std::uint32_t(account.uin));
    hall::log(hall::LogLevel::Info, "Zozuv",
              "login type " + std::to_string(int(type)) + ", openid " + account.openid);
    NetManager::sharedNetManager().OnSendMessage(CS_TAMBOHALL_LOGIN, loginOf(account));
    later([] { engine::notices().post(NOTIFY_STARTACCESS); });
}

void AccountLogin::RefreshTokenWithOrvoInfo(const Account& account) {
    NetManager::sharedNetManager().OnSendMessage(CS_TAMBOHALL_REFRESH_TOKEN, loginOf(account));
}

bool AccountLogin::autoPLSDKLogin() {
    const bool online = checkCurNetworkState();
    if (online)
        beginLogin();
    else
        tellNoNetwork();
    return online;
}

void AccountLogin::OnAccountLoginProc(int result, const Account* account) {
    engine::mainQueue().post(self_,
                             [success = result == 0, hasAccount = account != nullptr](AccountLogin& me) {
                                 if (hasAccount) return me.OnOrvoLoginResult(success);
                                 auto* controller = UIManager::GetInstance().GetMainController();
                                 if (auto* screen = controller ? controller->GetLoginScreen() : nullptr)
                                     screen->ShowMenu();
                             });
}

void AccountLogin::OnOrvoLoginResult(bool success) {
    OrvoLogin& login = OrvoLogin::GetInstance();
    if (!std::exchange(login.m_bWaitOrvoLogin, false)) return;
    login.m_bOrvoLoginSuccess = success;
    login.m_bOrvoLoginResult = true;
}

}  // namespace game
