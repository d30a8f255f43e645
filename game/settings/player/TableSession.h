// Who sits at the table, and in what kind of room: what the client remembers of a login until the next. Nothing of it
// is stored.
//
//     auto& session = TableSession::GetInstance();
//     session.getPlayerOnlineInfo(1).strDisplayNick              // at the top of the drawn table
//     if (auto* seat = session.findSeat(2)) seat->offline = true;
//
// A seat keeps a user id and what belongs to the seat; who that is, Players.h knows. The server numbers its seats as the
// sides of the board, and so are they kept here. Functions take the seats of the drawn table: 0 is mine, at the bottom.
// A seat that does not exist has no player and takes none.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/board/model/Room.h"
#include "game/settings/player/Players.h"
#include "game/settings/player/WithoutEffect.h"

namespace game {

struct TableSeat {
    std::int32_t status = 0;  // above 1: he plays; 1: he looks on
    bool offline = false;
};

class TableSession : public CXSingleton<TableSession>, public TableSessionWithoutEffect {
public:
    // --- By the server's seats. GameModel.h fills them.
    std::array<std::uint32_t, SideCount> m_adwSeatUin{};      // 0: nobody
    std::array<std::uint32_t, SideCount> m_adwSeatUinKept{};  // or who sat there last
    std::array<TableSeat, SideCount> seats{};
    int GetMyServerSeat() const;  // -1: I have none

    // --- By the seats of the drawn table
    const PlayerOnlineInfo& getPlayerOnlineInfo(int seat) const;  // an empty one where nobody sits
    TableSeat* findSeat(int seat);                                // null where there is none
    int GetLocalSeatByUin(std::uint32_t uin) const;               // -1: he isn't at the table
    bool isPlayerOnlineSitdown(int seat);
    void resetPlayerOnlineInfoBySeat(int seat);
    void resetOtherPlayerOnlineInfo();
    void setPlayerOnlineMoneyByUin(std::uint32_t uin, std::int64_t money);
    std::int64_t getPlayerOnlineMoneyByUin(std::uint32_t uin) const;  // 0 of who isn't at the table

    // Who has left stays known until his seat is asked to forget him.
    void copyToExitPlayerInfoBySeat(int seat);
    void resetExitPlayerInfo();  // all of them

    // --- By the sides of the board, when two play against two
    static int GetFriendSideBySide(int side) { return partnerOf(SIDE(side)); }
    static constexpr int GetEnemySideBySide(int side) { return (side + 1) % SideCount; }  // one of two

    // --- The room
    void setCurGameSceneID(std::int32_t scene) { sceneId_ = scene; }
    const std::int32_t& getCurGameSceneID() const { return sceneId_; }
    void setCurGameTableID(std::int32_t table) { tableId_ = table; }
    std::int32_t getCurGameTableID() const { return tableId_; }
    void setLeaveCurGameReaSon(std::int32_t reason) { leaveReason_ = reason; }
    std::int32_t getLeaveCurGameReason() const { return leaveReason_; }  // of the last game; 0: none
    std::string getCurGameSceneName() const;                             // empty when no room has this scene
    GameRoomType m_nGameRoomType = ROOM_NONE;
    std::int32_t getGameSceneType() const;  // the scene that stands for all of the mode; 0 without one

    // What the latest game has brought
    struct BattleRecord {
        std::int32_t kills = 0, marshals = 0, generals = 0;  // pieces taken, and these among them
        std::int32_t attack = 0, defence = 0, overall = 0;   // points
    };
    void setBattleRecordInfo(const BattleRecord& record) { battleRecord_ = record; }
    const BattleRecord& getBattleRecordInfo() const { return battleRecord_; }

    // --- Cards that are running, in days left
    std::int32_t m_nWeekCardValidateDay = 0;
    std::int32_t m_nMonthCardValidateDay = 0;

    // He has finished a task since he logged in, and its reward waited for him.
    bool m_bTaskRewardPending = false;

    // --- What the makers say of the next version (GameInfoXMLParser.h)
    std::map<std::string, std::string, std::less<>> m_pGameInfoDict;
    void setScorllNoticeArray(std::vector<std::string> lines) { scrollingNotices_ = std::move(lines); }
    const std::vector<std::string>& getScorllNoticeArray() const { return scrollingNotices_; }

private:
    std::int32_t sceneId_ = 0, tableId_ = 0, leaveReason_ = 0;
    BattleRecord battleRecord_;
    std::vector<std::string> scrollingNotices_;
};

}  // namespace game
