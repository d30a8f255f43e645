/*
 * Answers three of the gateway's calls: two leave a line in the log, and the lookup of a player
 * goes on to the user manager.
 */
#include "game/bridge/WithoutEffect.h"

#include "game/bridge/room/UserManager.h"
#include "game/log/Log.h"

namespace game {

void NetManagerWithoutEffect::requestHeadUrl(std::uint32_t uin) {
    note("NetManager::requestHeadUrl " + std::to_string(uin));
}

void NetManagerWithoutEffect::clearPlyInfo() {
    note("NetManager::clearPlyInfo");
}

ZozuvUser* NetManagerWithoutEffect::GetPlayerByUin(std::uint32_t uin) {
    return UserManager::sharedUserManager().getUserByUin(uin);
}

}  // namespace game
