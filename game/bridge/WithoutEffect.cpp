#include "game/bridge/WithoutEffect.h"

#include "game/bridge/room/UserManager.h"
#include "hall/log/Log.h"

namespace game {

void NetManagerWithoutEffect::requestHeadUrl(std::uint32_t uin) {
    hall::log(hall::LogLevel::Info, "Zozuv", "NetManager::requestHeadUrl " + std::to_string(uin));
}

void NetManagerWithoutEffect::clearPlyInfo() {
    hall::log(hall::LogLevel::Info, "Zozuv", "NetManager::clearPlyInfo");
}

ZozuvUser* NetManagerWithoutEffect::GetPlayerByUin(std::uint32_t uin) {
    return UserManager::sharedUserManager().getUserByUin(uin);
}

}  // namespace game
