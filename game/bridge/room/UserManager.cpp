#include "game/bridge/room/UserManager.h"

#include <algorithm>

namespace game {

void UserManager::AddUser(const TCMD_NOTIFY_USERENTER& user) {
    constexpr std::size_t kSeats = 4;
    const auto known = std::ranges::find(users_, user.dwPlayerUin, &TCMD_NOTIFY_USERENTER::dwPlayerUin);
    if (known != users_.end())
        *known = user;
    else if (users_.size() < kSeats)
        users_.push_back(user);
}

const TCMD_NOTIFY_USERENTER* UserManager::getUserByUin(std::uint32_t uin) const {
    const auto user = std::ranges::find(users_, uin, &TCMD_NOTIFY_USERENTER::dwPlayerUin);
    return user == users_.end() ? nullptr : &*user;
}

std::uint32_t UserManager::getUinByPlayerID(std::int32_t playerId) const {
    const auto user = std::ranges::find(users_, playerId, &TCMD_NOTIFY_USERENTER::iPlayerID);
    return user == users_.end() ? 0 : user->dwPlayerUin;
}

}  // namespace game
