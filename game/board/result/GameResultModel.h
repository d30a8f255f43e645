// What the result screens show after a game, and the military ranks.
//
//     auto& result = GameResultModel::GetInstance();
//     result.getAllResult()[0] == GameResultModel::Won;   // seat 0 is the local player
//     result.GetMilitaryRankByScore(1200)->name;
#pragma once

#include "game/board/messages/GameEvents.h"
#include "game/board/tables/MilitaryRankCfg.h"
#include "game/config/ConfigTable.h"

namespace game {

class GameResultModel {
public:
    static constexpr int Won = 1;

    static GameResultModel& GetInstance();

    void Init();  // forgets the last game

    const std::array<int, SideCount>& getAllResult() const { return results_; }
    void setAllResult(int seat, int result);  // anything but 0 and 1 counts as 2

    const TMilitaryRankCfg* GetMilitaryRankByID(int id) const {
        return configTable<MilitaryRankCfgLoader>().find(id);
    }
    const TMilitaryRankCfg* GetMilitaryRankByScore(int score) const {
        return configTable<MilitaryRankCfgLoader>().forScore(score);
    }

    // 0 to 5 stars for a battle score
    static int getAttackStarCntByScore(int score);
    static int getDefenseStarCntByScore(int score);
    static int getComprehensiveStarCntByScore(int score);

    // Written and read by the table and the screens after the game
    struct LastGame {
        int stepToGameOver = 0;
        NOTIFY_GAME_END gameEnd;          // its scores, flags and stars by seat
        std::array<std::uint32_t, SideCount> players{};  // by seat, whoever sits there now; 0: not known
        std::int32_t m_nShareTarget = 0;  // 1 a friend, 2 the feed
        std::int32_t m_nSendToFriend = 0;  // 1 a letter about it
        bool m_bSharedToFriend = false;
        bool m_bSharedToFeed = false;
        bool changeTable = false;
    } lastGame;

private:
    std::array<int, SideCount> results_{};
};

}  // namespace game
