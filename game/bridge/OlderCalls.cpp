/*
 * Answers three calls: two only leave a line in the log, and the search for a player is passed on
 * to the UserManager.
 */
#include "game/bridge/OlderCalls.h"

#include "game/bridge/room/UserManager.h"
#include "hall/log/Log.h"

namespace game {

void OlderCalls::requestHeadUrl(std::uint32_t uin) {
    hall::log(hall::LogLevel::Info, "Zozuv", "NetManager::requestHeadUrl " + std::to_string(uin));
}

void OlderCalls::clearPlyInfo() {
    hall::log(hall::LogLevel::Info, "Zozuv", "NetManager::clearPlyInfo");
}

ZozuvUser* OlderCalls::GetPlayerByUin(std::uint32_t uin) {
    return UserManager::sharedUserManager().getUserByUin(uin);
}

}  // namespace game
