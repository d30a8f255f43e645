#include "game/bridge/room/UserManager.h"

#include <algorithm>

#include "game/notices/Notices.h"

namespace game {

void UserManager::AddUser(const TCMD_NOTIFY_USERENTER& user) {
    constexpr std::size_t kSeats = 4;
    const auto known =
        std::ranges::find_if(users_, [&](auto& other) { return other.dwPlayerUin == user.dwPlayerUin; });
    if (known != users_.end())
        *known = user;
    else if (users_.size() < kSeats)
        users_.push_back(user);
}

const TCMD_NOTIFY_USERENTER* UserManager::getUserByUin(std::uint32_t uin) const {
    const auto user = std::ranges::find_if(users_, [uin](auto& user) { return user.dwPlayerUin == uin; });
    return user == users_.end() ? nullptr : &*user;
}

std::uint32_t UserManager::getUinByPlayerID(std::int32_t playerId) const {
    const auto user =
        std::ranges::find_if(users_, [playerId](auto& user) { return user.iPlayerID == playerId; });
    return user == users_.end() ? 0 : user->dwPlayerUin;
}

void UserManager::OnPlayerOffline(const TCMD_PLAYER& player) {
    engine::notices().post(NOTIFY_GAMEUSER_OFFLINE, getUinByPlayerID(player.iPlayerID));
}

void UserManager::OnPlayerReplay(const TCMD_PLAYER& player) {
    engine::notices().post(NOTIFY_GAMEUSER_RELOGIN, getUinByPlayerID(player.iPlayerID));
}

}  // namespace game
