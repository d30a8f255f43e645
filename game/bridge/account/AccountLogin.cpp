/*
 * Links the account service of the messaging platforms with the hall's login. Login keeps one
 * owner and one answer; the service's result is moved to the main queue and given out there if the
 * owner is still alive. LoginWithOrvoInfo then checks platform and network, stores the account and
 * sends the hall the record that loginOf builds. The hall's decision isn't awaited here. Every use
 * of the account service allows for its absence.
 */
#include "game/bridge/account/AccountLogin.h"

#include <algorithm>

#include "engine/assets/DictFile.h"
#include "engine/loop/MainQueue.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/log/Log.h"
#include "game/notices/Login.h"
#include "game/text/StringParser.h"
#include "host/Host.h"

namespace game {
namespace {

using OBase::_tagOrvoToken;
using OBase::OrvoPlatform;
using Account = OBase::_tagOrvoAccountInfo;

// A token that the account lacks becomes empty text, so the record still goes out.
std::string tokenOf(const Account& account, _tagOrvoToken::Type type) {
    const auto token = std::ranges::find(account.tokens, type, &_tagOrvoToken::type);
    return token == account.tokens.end() ? "" : token->value;
}

template <std::size_t Capacity>
void setText(std::array<char, Capacity>& field, const std::string& text) {
    // Cuts longer text without notice: a field of 64 takes 63 characters. No terminator is
    // written, so the field has to hold zeros beforehand.
    text.copy(field.data(), Capacity - 1);
}

NOrvo::IOrvoAccountService* accountService() {
    auto* service = NOrvo::FindService<NOrvo::IOrvoAccountService>();
    if (!service) fault("GetAccountService Error");
    return service;
}

void tellNoNetwork() {
    engine::notices().post(NOTIFY_ONLOGINFAILED, textOf("login_network_error"));
}

void beginLogin(LoginHandleType how = LoginHandleType::Asked) {
    auto& stored = LoginInfoManager::GetInstance();
    // A mark left by an earlier login must not count for this one.
    stored.m_bLoginSuccessPosted = false;
    stored.m_nLoginHandleType = how;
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
    // Zank has a pay token of its own; for other platforms the access token is sent in both
    // fields.
    setText(command.szPayToken, tokenOf(account, isZank ? _tagOrvoToken::Pay : _tagOrvoToken::Access));
    return command;
}

// --- the account service

AccountLogin::AccountLogin() {
    auto* service = accountService();
    if (!service) return;
    service->Initialize(OBase::encode(NOrvo::_tagPlsdkAccountInitInfo{.first = 0xFFFFFF}));
    service->AddObserver(this);
}

AccountLogin::~AccountLogin() {
    // The service was given a bare pointer to this object, so it has to let go of it first.
    if (auto* service = accountService()) service->RemoveObserver(this);
}

void AccountLogin::Login(OrvoPlatform platform, engine::Ref* owner, Answer answer) {
    auto* service = accountService();
    // Without a service the asker hears at once, still inside this call, that there is no account.
    if (!service) return answer({});
    // Stored before the service is asked, since the result may come on another thread before Login
    // returns. A second Login overwrites both, and the first asker hears nothing.
    owner_ = owner;
    answer_ = std::move(answer);
    service->Login(platform);
}

void AccountLogin::OnAccountLoginProc(int result, const Account*) {
    // The account handed in isn't used: the record is read anew on the main queue, where the
    // answer runs. Only a result of 0 is a success.
    engine::mainQueue().post(self_, [success = result == 0](AccountLogin& me) {
        // Taken out before it is called, so an answer may call Login again without losing the new
        // one, and a repeated result finds nobody waiting.
        const Answer answer = std::exchange(me.answer_, nullptr);
        if (answer && me.owner_) answer(success ? GetRecord() : std::nullopt);
    });
}

// This result and the three below are only logged; no asker waits for them.
void AccountLogin::OnAccountInitializeProc(int result) {
    note("NetManager OnAccountInitializeProc " + std::to_string(result));
}
void AccountLogin::OnAccessTokenRefreshed(int result, const OBase::OArray<_tagOrvoToken>&) {
    note("NetManager OnAccessTokenRefreshed " + std::to_string(result));
}
void AccountLogin::OnAccountLogoutProc(int result) {
    note("NetManager OnAccountLogoutProc " + std::to_string(result));
}
void AccountLogin::OnAccountResetProc(int result) {
    note("NetManager OnAccountResetProc " + std::to_string(result));
}

std::optional<Account> AccountLogin::GetRecord() {
    const auto* service = accountService();
    auto account = service ? service->GetRecord() : std::nullopt;
    // An account without an openid counts as none, so even a successful login can answer with
    // nothing.
    return account && !account->openid.empty() ? account : std::nullopt;
}

// --- the hall

bool AccountLogin::LoginWithOrvoInfo(const Account& account, LoginHandleType how) {
    beginLogin(how);
    note("NetManager login, network type " + std::to_string(NetManager::sharedNetManager().GetNetworkType()));
    if (account.platform != OrvoPlatform::Lurvi && account.platform != OrvoPlatform::Zank) return false;

    auto& stored = LoginInfoManager::GetInstance();
    const LoginType type = account.platform == OrvoPlatform::Lurvi ? LoginType::Lurvi : LoginType::Zank;
    // Done before the network check: with Zank stored, a try with Lurvi that finds no network
    // leaves None and not the old type.
    if (stored.getLoginType() != type) stored.setLoginType(LoginType::None);
    if (!checkCurNetworkState()) {
        // Told from the queue, so listeners don't run in the middle of this call.
        engine::mainQueue().post(tellNoNetwork);
        return false;
    }

    // Stored before the request goes out, so the account is in place when the hall answers. Of uin
    // the low 32 bits are kept.
    stored.useAccount(type, account.openid, std::uint32_t(account.uin));
    note("login type " + std::to_string(int(type)));
    NetManager::sharedNetManager().OnSendMessage(CS_TAMBOHALL_LOGIN, loginOf(account));
    engine::mainQueue().post([] { engine::notices().post(NOTIFY_STARTACCESS); });
    return true;
}

void AccountLogin::QuickLoginWithTempRecord() {
    const engine::Value stored = engine::DictFile::read("config/accounts.plist")["testLogin"];
    Account account;
    account.platform = OrvoPlatform::Zank;
    account.openid = stored["openid"].text();
    account.pf = stored["pf"].text();
    account.pfKey = stored["pfKey"].text();
    account.tokens = {{_tagOrvoToken::Access, stored["accessToken"].text()},
                      {_tagOrvoToken::Pay, stored["payToken"].text()}};
    // Without an openid nothing is sent. Unlike LoginWithOrvoInfo, this neither checks the network
    // nor stores the account.
    if (!account.openid.empty())
        NetManager::sharedNetManager().OnSendMessage(CS_TAMBOHALL_LOGIN, loginOf(account));
}

void AccountLogin::RefreshTokenWithOrvoInfo(const Account& account) {
    NetManager::sharedNetManager().OnSendMessage(CS_TAMBOHALL_REFRESH_TOKEN, loginOf(account));
}

void AccountLogin::Logout() {
    // Resets the hall alone; the account service isn't called.
    NetManager::sharedNetManager().OnSendMessage(CS_TAMBOHALL_RESET);
}

bool AccountLogin::checkCurNetworkState() {
    return host::call<bool>("com/varnok/kwpt/PembaZIVO/ActivityMain", "isNetworkAvailable").value_or(true);
}

void AccountLogin::autoPLSDKLogin() {
    // Prepares the state but sends nothing; the login itself is up to the caller. The failure is
    // posted at once here, not through the queue.
    checkCurNetworkState() ? beginLogin() : tellNoNetwork();
}

}  // namespace game
