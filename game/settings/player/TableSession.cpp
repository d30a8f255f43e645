#include "game/settings/player/TableSession.h"

#include <algorithm>

#include "game/board/tables/PVPMatchCfg.h"
#include "game/config/ConfigTable.h"

namespace game {

// --- players

TablePlayer* TableSession::findSeat(int seat) {
    return seat >= 0 && seat < kSeats ? &players_[seat] : nullptr;
}

const TablePlayer& TableSession::getPlayerOnlineInfo(int seat) const {
    static const TablePlayer kNobody;
    return seat >= 0 && seat < kSeats ? players_[seat] : kNobody;
}

int TableSession::GetLocalSeatByUin(std::uint32_t uin) const {
    const auto player = std::ranges::find(players_, uin, &TablePlayer::dwUin);
    return player == players_.end() ? -1 : int(player - players_.begin());
}

bool TableSession::isPlayerOnlineSitdown(int seat) const {
    return seat == 0 || std::uint32_t(getPlayerOnlineInfo(seat).iOnlineState) > 1;
}

void TableSession::SetPlayerInfo(const PlayerOnlineInfo& player) {
    if (player.iSeatId == 0) return;
    if (PlayerOnlineInfo* known = findSeat(player.iSeatId)) *known = player;
}

void TableSession::setPlayerOnlineNick(int seat, std::string nick) {
    if (TablePlayer* player = findSeat(seat); player && !nick.empty()) player->strNickName = std::move(nick);
}

void TableSession::resetOtherPlayerOnlineInfo() {
    std::fill(players_.begin() + 1, players_.end(), TablePlayer());
}

void TableSession::resetPlayerOnlineInfoBySeat(int seat) {
    if (TablePlayer* player = findSeat(seat)) *player = {};
}

// --- the server's seats

void TableSession::SetMyServerSeat(int seat) {
    if (seat >= 0 && seat < kSeats) myServerSeat_ = seat;
}

int TableSession::GetServerSideBySeat(int serverSeat) const {
    if (myServerSeat_ < 0 || serverSeat < 0 || serverSeat >= kSeats) return -1;
    return (myServerSeat_ - serverSeat + kSeats) % kSeats;
}

// --- the room

std::string TableSession::getCurGameSceneName() const {
    const TPVPMatchCfg* room = configTable<PVPMatchCfgLoader>().forScene(sceneId_);
    return room ? room->sceneName : std::string();
}

}  // namespace game
