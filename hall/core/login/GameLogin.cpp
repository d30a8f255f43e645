#include "hall/core/login/GameLogin.h"

#include "hall/core/login/SafeLogin.h"
#include "hall/core/reconnect/MixGameRecon.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/log/Log.h"
#include "hall/logger/ZKGLoggerService.h"
#include "hall/monitor/MonitorService.h"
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

std::string writeCookie(std::span<const std::pair<std::string, std::string>> fields,
                        std::string_view separator) {
    std::string cookie;
    for (const auto& [name, value] : fields) {
        if (!cookie.empty()) cookie += separator;
        cookie.append(name).append("=").append(cookieValue(value));
    }
    return cookie;
}

}  // namespace

CGameLogin::CGameLogin(CTamboHallImp& hall)
    : hall_(hall),
      servers_(hall.part<CMixDataManagerImp>()),
      last_(hall.part<CMixGameRecon>()),
      player_(hall.part<CZankLoginInfoImp>()),
      selfInfo_(hall, [this] { endSelfInfo(); }) {}

void CGameLogin::SetLoginInfo(std::string openId, std::string accessToken, LOGINTYPE type) {
    const Record before = record();
    hall_.SetLoginType(type);
    Account& account = accounts_[record()];
    if (record() != before || account.openId != openId) endLogin();
    if (record() == None) return;
    if (account.openId != openId) account = {.openId = std::move(openId)};
    account.accessToken = std::move(accessToken);
}

void CGameLogin::GameLoginBegin() {
    endLogin();
    if (record() != Lurvi && record() != Zank) return;
    const bool sent = RequestSafeLoginCgi();
    if (sent) OnAuthBegin();
    hall_.tell(&ITamboHallEventToGame::OnLoginStage, LOGIN_STAGE_PUBKEY, sent);
}

void CGameLogin::InitLoginCgi() {
    servers_.InitCgi();
}

void CGameLogin::endLogin() {
    ++login_;
    exchange_.close();
    reply_.stop();
    selfInfo_.stop();
}

bool CGameLogin::RequestSafeLoginCgi() {
    const std::string randomKey = GenRandomString();
    accounts_[record()].randomKey = randomKey;
    const auto question = writeSafeLogin(hall_.getLoginType(), account(), randomKey, hall_.GetPublicKeyPath(),
                                         hall_.GetClientType(), hall_.GetGameID());
    if (!question) return false;

    const std::string url = servers_.GetLoginCGIHost() + question->path;
    hall::log(hall::LogLevel::Info, "Login", url);
    const bool sent =
        exchange_.send({.url = url, .body = question->body, .cookie = FixedCookie(), .tag = question->tag},
                       [this, randomKey](const WebReply& reply) {
                           if (reply.code != 200) return refuse(reply.code);
                           take(readSafeLogin(reply.body, randomKey));
                       });
    if (sent) reply_.once(15s, [this] { refuse(WebReply::kTimedOut); });
    return sent;
}

void CGameLogin::refuse(int webError) {
    take({.result = 1, .resultText = "no reply: " + std::to_string(webError)});
}

void CGameLogin::take(const SafeLoginReply& reply) {
    exchange_.close();
    reply_.stop();
    hall::log(hall::LogLevel::Info, "Login", std::to_string(reply.result) + " " + reply.resultText);
    Account& account = accounts_[record()];
    if (reply.result != 0) {
        account.reply.result = reply.result;
        account.reply.resultText = reply.resultText;
        return OnAuthFailure();
    }
    if (account.openId.empty()) account.openId = reply.openId;
    account.reply = reply;

    if (player_.GetUIN() != reply.myUin) {  // the profile is another player's
        player_.SetZankBaseInfo({});
        player_.SetHeadUrl("");
    }
    player_.SetSignature(reply.signature);
    player_.SetUIN(reply.myUin);
    player_.SetCryptKey(reply.cryptKey);
    OnAuthSuccess();
}

void CGameLogin::OnAuthSuccess(bool flag) {
    const unsigned login = login_;
    authFlag_ = flag;
    last_.Read();
    player_.OnLoginSuccess();
    if (auto* logger = ZKGLoggerSystem::GetLoggerServiceInstance())
        logger->SetLoginAccount(hall_.GetUIN(), GetOpenID(), GetAccountType());
    using Monitor::MonitorAccountType;
    Monitor::GetMonitorServiceInstance().SetUIN(hall_.GetUIN(), hall_.getLoginType() == LOGINTYPE_ZANK_PC
                                                                    ? MonitorAccountType::ZankPc
                                                                    : MonitorAccountType::OpenId);
    FireEvent(&IGameLoginEvent::OnLoginAccepted);
    hall_.tell(&ITamboHallEventToGame::OnLoginStage, LOGIN_STAGE_SAFECGI, true);
    if (login != login_) return;  // somebody who heard of it has logged out, or begun anew

    selfInfo_.DownloadSelfInfo({servers_.GetGameCGIHost(), GetOpenID(), GetAccessToken(), FixedCookie()});
}

void CGameLogin::DownloadZankAccountSelfInfo(const std::string& accessToken, const std::string& openId) {
    selfInfo_.DownloadZankAccountSelfInfo({servers_.GetGameCGIHost(), openId, accessToken, FixedCookie()});
}

void CGameLogin::OnAuthFailure() {
    FireEvent(&IGameLoginEvent::OnLoginRefused);
    hall_.tell(&ITamboHallEventToGame::OnLoginStage, LOGIN_STAGE_SAFECGI, false);
}

void CGameLogin::endSelfInfo() {
    if (record() == Lurvi) {
        accounts_[Lurvi].gender = player_.GetGender();
        accounts_[Lurvi].nickName = player_.GetNickName();
    }
    FireEvent(&IGameLoginEvent::OnSelfInfoEnd);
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

CGameLogin::CookieFields CGameLogin::cookieFields() const {
    return {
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
}

std::string CGameLogin::FixedCookie() const {
    return writeCookie(cookieFields(), "; ");
}

std::string CGameLogin::GetCGIFixedCookie() const {
    CookieFields fields = cookieFields();
    const auto find = [&](const char* name) { return std::ranges::find(fields, name, &CookieField::first); };
    fields.insert(find("gameid"), {"clientip", ""});
    if (const auto appId = find("appid"); appId->second.empty()) fields.erase(appId + 1, fields.end());
    return writeCookie(fields, ";");
}

}  // namespace SorvGame
