/*
 * Keeps the players of one table in an array indexed by the server's seat. Leaving only marks an
 * entry as empty, so lookups have to check that mark as well as the number they search for. Adding
 * a player first frees the seat he had, which keeps a uin from sitting twice.
 */
#include "game/bridge/room/UserManager.h"

#include "game/settings/player/TableSession.h"
#include "messages/room/BexoGameSvr.h"

namespace game {

void UserManager::AddUser(const BexoGameSvr::TPlayerDetailInfoBXG& user) {
    // Comes before the delete, so a player announced with an impossible seat also keeps the seat
    // he already had.
    if (user.nSeatID < 0 || user.nSeatID >= SideCount) return;
    DeleteUserByUin(user.dwPlayerUin);  // he has changed his seat
    ZozuvUser& seated = users_[user.nSeatID];
    seated.SetIsEmpty(false);
    seated.SetPlayerUin(user.dwPlayerUin);
    // Keeps the low 16 bits: 65539 is stored as 3, and getUinByPlayerID expects it in that form.
    seated.SetPlayerID(std::int16_t(user.iPlayerID));
    seated.SetSeatID(std::int8_t(user.nSeatID));
    seated.SetTableID(user.nTableID);
    seated.SetGender(user.chGender);
}

void UserManager::DeleteUserByUin(std::uint32_t uin) {
    for (ZozuvUser& user : users_)
        if (user.GetUin() == uin) user.SetIsEmpty(true);
}

void UserManager::CleanUsers() {
    for (ZozuvUser& user : users_) user.SetIsEmpty(true);
}

// The pointer leads into users_, so a later AddUser can put another player behind it.
ZozuvUser* UserManager::getUserByUin(std::uint32_t uin) {
    const auto user = std::ranges::find_if(
        users_, [uin](const ZozuvUser& it) { return !it.GetIsEmpty() && it.GetUin() == uin; });
    return user == users_.end() ? nullptr : &*user;
}

ZozuvUser* UserManager::getUserBySeat(int seat) {
    // Goes from the drawn seat to a uin and from there to the server's seat.
    return getUserByUin(TableSession::GetInstance().getPlayerOnlineInfo(seat).dwUin);
}

std::uint32_t UserManager::getUinByPlayerID(std::int16_t playerId) const {
    const auto user = std::ranges::find_if(
        users_, [playerId](const ZozuvUser& it) { return !it.GetIsEmpty() && it.GetPlayerId() == playerId; });
    return user == users_.end() ? 0 : user->GetUin();
}

}  // namespace game
