#include "game/bridge/account/LoginInfoManager.h"

#include "engine/assets/DictFile.h"
#include "game/log/Log.h"

namespace game {

LoginInfoManager::LoginInfoManager() {
    readLoginInfo();
}

LoginInfoManager::~LoginInfoManager() = default;

void LoginInfoManager::readLoginInfo() {
    const engine::Value stored = engine::DictFile::read("MIRTEL");
    resetInfo(LogoutType::Both);
    type_ = LoginType(stored["loginType"].integer());
    zank_.openid = stored["zankOpenID"].text();
    zank_.uin = std::uint32_t(stored["zankUin"].integer());
    zank_.accessToken.text = stored["zankAccessToken"].text();
}

void LoginInfoManager::setLoginType(LoginType type) {
    note("login type " + std::to_string(int(type_)) + " becomes " + std::to_string(int(type)));
    type_ = type;
}

void LoginInfoManager::useAccount(LoginType type, std::string openid, std::uint32_t uin) {
    setLoginType(type);
    current().openid = std::move(openid);
    current().uin = uin;
}

std::string LoginInfoManager::appidOf(LoginType type) {
    return engine::DictFile::read(
               "config/accounts.plist")[type == LoginType::Zank ? "zankAppid" : "lurviAppid"]
        .text();
}

void LoginInfoManager::resetInfo(LogoutType which) {
    const bool inUse = which == LogoutType::InUse, both = which == LogoutType::Both;
    if (both || which == LogoutType::Zank || (inUse && type_ != LoginType::Lurvi)) zank_ = {};
    if (both || which == LogoutType::Lurvi || (inUse && type_ != LoginType::Zank)) lurvi_ = {};
    type_ = LoginType::None;
}

}  // namespace game
