#include "hall/core/login/GameLogin.h"

#include "hall/core/login/SafeLogin.h"
#include "hall/core/modules/MixDataManager.h"
#include "hall/core/modules/StatisticInfoCollector.h"
#include "hall/core/reconnect/MixGameRecon.h"
#include "hall/log/Log.h"
#include "hall/logger/ZKGLoggerService.h"
#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

// Values come from outside too: none may end its field.
std::string cookieValue(std::string value) {
    std::erase_if(value, [](unsigned char character) {
        return character < ' ' || character == 0x7F || character == ';';
    });
    return value;
}

}  // namespace

void CGameLogin::SetLoginInfo(std::string openId, std::string accessToken, LOGINTYPE type) {
    endLogin();
    hall_.SetLoginType(type);
    if (record() == None) return;
    Account& account = accounts_[record()];
    if (account.openId != openId) account = {.openId = std::move(openId)};
    account.accessToken = std::move(accessToken);
}

void CGameLogin::GameLoginBegin() {
    endLogin();
    if (record() != Lurvi && record() != Zank) return;
    const bool sent = RequestSafeLoginCgi();
    hall_.tell(&ITamboHallEventToGame::OnLoginStage, LOGIN_STAGE_PUBKEY, sent);
}

void CGameLogin::endLogin() {
    ++login_;
    exchange_.close();
    reply_.stop();
    selfInfo_.stop();
}

bool CGameLogin::RequestSafeLoginCgi() {
    auto* servers = FindHallModule<IMixDataManager>();
    if (!servers) return false;
    const std::string randomKey = GenRandomString();
    const auto question = writeSafeLogin(hall_.getLoginType(), account(), randomKey, hall_.GetPublicKeyPath(),
                                         hall_.GetClientType(), hall_.GetGameID());
    if (!question) return false;

    const std::string url = servers->GetLoginCGIHost() + question->path;
    hall::log(hall::LogLevel::Info, "Login", url);
    const bool sent = exchange_.send({.url = url, .body = question->body, .cookie = FixedCookie()},
                                     [this, randomKey](const WebReply& reply) {
                                         if (reply.code != 200) return refuse(reply.code);
                                         take(readSafeLogin(reply.body, randomKey));
                                     });
    if (sent) reply_.once(15s, [this] { refuse(WebReply::kTimedOut); });
    return sent;
}

void CGameLogin::refuse(int webError) {
    take({.resultText = "no reply: " + std::to_string(webError)});
}

void CGameLogin::take(const SafeLoginReply& reply) {
    exchange_.close();
    reply_.stop();
    hall::log(hall::LogLevel::Info, "Login", std::to_string(reply.result) + " " + reply.resultText);
    if (reply.result != 0) return OnAuthFailure();

    Account& account = accounts_[record()];
    if (account.openId.empty()) account.openId = reply.openId;
    account.signature = reply.signature;
    account.webSKey = reply.webSKey;
    account.vip = reply.vip;

    if (auto* login = FindHallModule<IZankLoginInfo>()) {
        if (login->GetUIN() != reply.uin) {  // the profile is another player's
            login->SetZankBaseInfo({});
            login->SetHeadUrl("");
        }
        login->SetSignature(reply.signature);
        login->SetUIN(reply.uin);
        login->SetCryptKey(reply.cryptKey);
    }
    OnAuthSuccess();
}

void CGameLogin::OnAuthSuccess() {
    const unsigned login = login_;
    if (auto* last = dynamic_cast<CMixGameRecon*>(FindHallModule(eumMODULEID::MixGameRecon))) last->Read();
    if (auto* store = FindHallModule<IZankLoginInfo>()) store->OnLoginSuccess();
    if (auto* logger = ZKGLoggerSystem::GetLoggerServiceInstance())
        logger->SetLoginAccount(hall_.GetUIN(), GetOpenID(), GetAccountType());
    FireEvent(&IGameLoginEvent::OnLoginAccepted);
    if (auto* statistics = FindHallModule<IStatisticInfoCollector>()) statistics->OnEndLogin(true, false);
    hall_.tell(&ITamboHallEventToGame::OnLoginStage, LOGIN_STAGE_SAFECGI, true);
    if (login != login_) return;  // somebody who heard of it has logged out, or begun anew

    auto* servers = FindHallModule<IMixDataManager>();
    selfInfo_.DownloadSelfInfo(
        {servers ? servers->GetGameCGIHost() : "", GetOpenID(), GetAccessToken(), FixedCookie()});
}

void CGameLogin::OnAuthFailure() {
    if (auto* statistics = FindHallModule<IStatisticInfoCollector>()) statistics->OnEndLogin(false, false);
    hall_.tell(&ITamboHallEventToGame::OnLoginStage, LOGIN_STAGE_SAFECGI, false);
}

CGameLogin::Record CGameLogin::record() const {
    switch (hall_.getLoginType()) {
        case LOGINTYPE_LURVI:
            return Lurvi;
        case LOGINTYPE_ZANK:
        case LOGINTYPE_ZANK_PC:
            return Zank;
        case LOGINTYPE_GUEST:
            return Guest;
        default:
            return None;
    }
}

std::int32_t CGameLogin::GetAccountType() const {
    return record() == None ? 0 : static_cast<std::int32_t>(hall_.getLoginType());
}

std::string CGameLogin::FixedCookie() const {
    const std::pair<const char*, std::string> fields[] = {
        {"openid", GetOpenID()},
        {"accesstoken", GetAccessToken()},
        {"uin", std::to_string(hall_.GetUIN())},
        {"webskey", GetBase64WebSKey()},
        {"accounttype", std::to_string(GetAccountType())},
        {"clienttype", std::to_string(hall_.GetClientType())},
        {"gameid", std::to_string(hall_.GetGameID())},
        {"appid", hall_.GetOpenAppid()},
        {"channelid", std::to_string(hall_.GetChannelID())},
        {"systemversion", std::to_string(GetSystemFactoryInstance()->GetSystemAPI()->GetGameVersion())},
    };
    std::string cookie;
    for (const auto& [name, value] : fields) {
        if (!cookie.empty()) cookie += "; ";
        cookie.append(name).append("=").append(cookieValue(value));
    }
    return cookie;
}

}  // namespace SorvGame
