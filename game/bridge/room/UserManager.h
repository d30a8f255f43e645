// Who is at my table, as the room tells. GameModel.h keeps it up to date; a seat has one user, and whoever comes takes the
// place of who was there before.
//
//     if (const ZozuvUser* user = UserManager::sharedUserManager().getUserBySeat(1)) ...    // at the top of the drawn table
#pragma once

#include "game/board/model/Chess.h"
#include "game/bridge/room/ZozuvUser.h"
#include "game/shared/CXSingleton.h"

namespace BexoGameSvr {
struct TPlayerDetailInfoBXG;
}

namespace game {

class UserManager : public CXSingleton<UserManager> {
public:
    static UserManager& sharedUserManager() { return GetInstance(); }
    static void purgeUserManager() { Release(); }

    void AddUser(const BexoGameSvr::TPlayerDetailInfoBXG& user);  // from a seat that does not exist: nobody
    void DeleteUserByUin(std::uint32_t uin);
    void CleanUsers();

    // Null, or 0: he isn't here.
    ZozuvUser* getUserByUin(std::uint32_t uin);
    ZozuvUser* getUserBySeat(int seat);  // of the drawn table
    // By the room's number of him. Some messages have room for its last 16 bits only.
    std::uint32_t getUinByPlayerID(std::int16_t playerId) const;

private:
    std::array<ZozuvUser, SideCount> users_;  // by the server's seats
};

}  // namespace game
