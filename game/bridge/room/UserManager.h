// Who is at the table, in the order in which the room has told: four at most.
//
//     UserManager::GetInstance().getUinByPlayerID(7)      // 0: nobody
//
// The room numbers its players anew each time; whatever outlives it goes by uin.
#pragma once

#include <vector>

#include "game/bridge/HallRecords.h"
#include "game/shared/CXSingleton.h"

namespace game {

class UserManager : public CXSingleton<UserManager> {
public:
    void AddUser(const TCMD_NOTIFY_USERENTER& user);  // or what is new about him; a fifth has no place
    void CleanUsers() { users_.clear(); }

    // His line is lost, or there again. The screens hear it by his uin.
    void OnPlayerOffline(const TCMD_PLAYER& player);
    void OnPlayerReplay(const TCMD_PLAYER& player);

    const TCMD_NOTIFY_USERENTER* getUserByUin(std::uint32_t uin) const;
    std::uint32_t getUinByPlayerID(std::int32_t playerId) const;

private:
    std::vector<TCMD_NOTIFY_USERENTER> users_;
};

}  // namespace game
