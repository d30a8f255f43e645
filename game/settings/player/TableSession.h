// Who sits at the table, and in what kind of room: what the client remembers of a login until the next. Nothing of it
// is stored.
//
//     auto& session = TableSession::GetInstance();
//     session.getPlayerOnlineInfo(0).dwUin                       // my own id
//     if (auto* player = session.findSeat(2)) player->offline = true;
//
// Seats are those of the drawn table: 0 is mine, at the bottom. The server numbers its seats from another one on;
// `SetMyServerSeat` tells from which. A seat that does not exist has no player and takes none.
#pragma once

#include "game/board/model/Room.h"
#include "game/settings/player/PlayerOnlineInfo.h"
#include "game/shared/CXSingleton.h"

namespace game {

struct TablePlayer : PlayerOnlineInfo {
    std::int32_t faceId = 39;  // the picture of players without one
    float winRate = 0, escapeRate = 0;
    bool offline = false;
};

class TableSession : public CXSingleton<TableSession> {
public:
    static constexpr int kSeats = 4;

    // --- Players
    const TablePlayer& getPlayerOnlineInfo(int seat) const;  // an empty one where there is no seat
    TablePlayer* findSeat(int seat);                         // null where there is none
    int GetLocalSeatByUin(std::uint32_t uin) const;          // -1: he isn't at the table
    bool isPlayerOnlineSitdown(int seat) const;

    void SetPlayerInfo(const PlayerOnlineInfo& player);    // on his own seat; never on mine
    void setPlayerOnlineNick(int seat, std::string nick);  // an empty one changes nothing
    void resetAllPlayerOnlineInfo() { players_ = {}; }
    void resetOtherPlayerOnlineInfo();
    void resetPlayerOnlineInfoBySeat(int seat);

    // --- The server's seats
    void SetMyServerSeat(int seat);
    int GetMyServerSeat() const { return myServerSeat_; }  // -1: not known yet
    int GetServerSideBySeat(int serverSeat) const;         // counted from mine; -1 while mine is not known

    // --- The room
    void setCurGameSceneID(std::int32_t scene) { sceneId_ = scene; }
    const std::int32_t& getCurGameSceneID() const { return sceneId_; }
    std::string getCurGameSceneName() const;  // empty when no room has this scene
    GameRoomType m_nGameRoomType = ROOM_NONE;

    // --- Cards that are running, in days left
    std::int32_t m_nWeekCardValidateDay = 0;
    std::int32_t m_nMonthCardValidateDay = 0;

private:
    std::array<TablePlayer, kSeats> players_;
    std::int32_t sceneId_ = 0;
    int myServerSeat_ = -1;
};

}  // namespace game
