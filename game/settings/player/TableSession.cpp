#include "game/settings/player/TableSession.h"

#include <algorithm>

#include "game/board/model/ChessLogic.h"
#include "game/board/tables/PVPMatchCfg.h"
#include "game/config/ConfigTable.h"

namespace game {
namespace {

std::optional<SIDE> sideOf(int seat) {
    return ChessLogic::Singleton().GetSideBySeat(seat);
}

}  // namespace

const PlayerOnlineInfo& TableSession::getPlayerOnlineInfo(int seat) const {
    static const PlayerOnlineInfo kNobody;
    Players& players = Players::GetInstance();
    const auto side = sideOf(seat);
    const PlayerOnlineInfo* player = players.find(seat == 0 ? players.me : side ? m_adwSeatUin[*side] : 0);
    return player ? *player : kNobody;
}

TableSeat* TableSession::findSeat(int seat) {
    const auto side = sideOf(seat);
    return side ? &seats[*side] : nullptr;
}

int TableSession::GetMyServerSeat() const {
    const std::uint32_t me = Players::GetInstance().me;
    const auto side = std::ranges::find(m_adwSeatUin, me) - m_adwSeatUin.begin();
    return me != 0 && side < SideCount ? int(side) : -1;
}

int TableSession::GetLocalSeatByUin(std::uint32_t uin) const {
    if (uin == 0) return -1;
    if (uin == Players::GetInstance().me) return 0;
    const auto side = std::ranges::find(m_adwSeatUin, uin) - m_adwSeatUin.begin();
    return ChessLogic::Singleton().GetSeatbySide(int(side)).value_or(-1);
}

bool TableSession::isPlayerOnlineSitdown(int seat) {
    const TableSeat* found = findSeat(seat);
    return seat == 0 || (found && found->status > 1);
}

void TableSession::resetPlayerOnlineInfoBySeat(int seat) {
    const auto side = sideOf(seat);
    if (!side) return;
    m_adwSeatUin[*side] = 0;
    seats[*side] = {};
}

void TableSession::resetOtherPlayerOnlineInfo() {
    for (int seat = 1; seat < SideCount; ++seat) resetPlayerOnlineInfoBySeat(seat);
}

void TableSession::copyToExitPlayerInfoBySeat(int seat) {
    if (const auto side = sideOf(seat)) m_adwSeatUinKept[*side] = m_adwSeatUin[*side];
}
void TableSession::resetExitPlayerInfo() {
    m_adwSeatUinKept = m_adwSeatUin;
}

void TableSession::setPlayerOnlineMoneyByUin(std::uint32_t uin, std::int64_t money) {
    PlayerOnlineInfo* player = GetLocalSeatByUin(uin) < 0 ? nullptr : Players::GetInstance().find(uin);
    if (player) player->llCoin = money;
}
std::int64_t TableSession::getPlayerOnlineMoneyByUin(std::uint32_t uin) const {
    return getPlayerOnlineInfo(GetLocalSeatByUin(uin)).llCoin;
}

// --- the room

std::int32_t TableSession::getGameSceneType() const {
    constexpr std::int32_t kForFour = 50087, kForTwo = 10087;
    return m_nGameRoomType == ROOM_NONE ? 0 : isForTwo(m_nGameRoomType) ? kForTwo : kForFour;
}

std::string TableSession::getCurGameSceneName() const {
    const TPVPMatchCfg* room = configTable<PVPMatchCfgLoader>().forScene(sceneId_);
    return room ? room->sceneName : std::string();
}

}  // namespace game
