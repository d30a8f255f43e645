#include "game/bridge/account/LoginInfoManager.h"

#include "engine/assets/DictFile.h"

namespace game {

LoginInfoManager::LoginInfoManager() {
    const engine::Value stored = engine::DictFile::read("MIRTEL");
    type_ = LoginType(stored["loginType"].integer());
    zank_ = {stored["zankOpenID"].text(), std::uint32_t(stored["zankUin"].integer())};
}

void LoginInfoManager::useAccount(LoginType type, std::string openid, std::uint32_t uin) {
    type_ = type;
    current() = {std::move(openid), uin};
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
