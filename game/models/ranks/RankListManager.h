// Who is best: among the player's friends at his messaging service, and in the world. There is a list for each thing that
// counts.
//
//     auto& ranks = RankListManager::GetInstance();
//     ranks.refreshRankFromIndex(0, RANK_FRIENDS_WEEK, 100);     // "NOTIFY_RANKSUCCESS" when it has come
//     const Ranking& week = ranks.GetRelationRankData(RANK_FRIENDS_WEEK);
//     if (week.myPlace > 0 && week.myPlace < before) tell(week.at(week.myPlace + 1));      // whom he has overtaken
//
// Of the world's lists "NOTIFY_RANKSUCCESSWORLD" tells. A list stays until a newer one comes.
#pragma once

#include <map>
#include <set>

#include "game/models/NetModel.h"
#include "game/shell/screens/EmptyList.h"

namespace SorvGame {
struct _ResponseRelationRankPara;
struct _ResponseWorldRankPara;
}  // namespace SorvGame

namespace game {

// Those of the world have the same numbers, less 1000.
enum RankList : std::int32_t {
    RANK_FRIENDS_WEEK = 2002,         // games of this week
    RANK_FRIENDS_WEALTH = 2005,       // his friends, whatever the order
    RANK_FRIENDS_WEALTH_WEEK = 2006,  // coins won this week
    RANK_FRIENDS_FLIP_WEEK = 2010,    // games of the flip variant
    RANK_FRIENDS_MATCH = 2011,        // ranked matches
    RANK_WORLD_MATCH = 1011,
};

struct RankedPlayer {
    std::int32_t place = 0;  // from 1
    std::uint32_t uin = 0;
    std::int64_t value = 0;
    // Of friends only
    std::int32_t vipFlags = 0;  // as in PlayerOnlineInfo
    std::string openId{}, nick{}, picture{};
};

struct Ranking {
    std::int32_t myPlace = 0;  // 0: none
    std::int64_t myValue = 0;
    std::vector<RankedPlayer> players{};

    const RankedPlayer* at(int place) const;  // null: nobody is there
};

class RankListManager : public NetModel<RankListManager> {
public:
    void Update() override { refreshRankFromIndex(1, RANK_FRIENDS_WEEK, 100); }
    void forgetPlayer() override {
        m_lists.clear();
        m_asked.clear();
    }

    void refreshRankFromIndex(int index, std::int32_t list, int count);

    // Empty ones until they have come.
    const Ranking& GetRelationRankData(std::int32_t list) const { return find(list); }
    const Ranking& GetWorldRankData(std::int32_t list) const { return find(list); }
    ListNews GetListNews(std::int32_t list) const;  // of friends; "NOTIFY_ON_QUESTION" when it is another
    std::span<const RankedPlayer> GetCommonRankDate(std::int32_t list) const;  // as many as a screen shows

    // The rank that a player wears: the best fifty of the highest one have one of their own.
    int CheckMatchRankHonor(int rank, std::uint32_t uin) const;

    void OnResponseRelationRankDate(std::int32_t list, Ranking ranking);
    void OnResponseWorldRankDate(std::int32_t list, Ranking ranking);

private:
    friend NetModel;
    static std::span<const Route> routes();
    void noteEnd(std::int32_t list);
    void OnRelationRank(const SorvGame::_ResponseRelationRankPara& ranks);
    void OnWorldRank(const SorvGame::_ResponseWorldRankPara& ranks);
    const Ranking& find(std::int32_t list) const;

    std::map<std::int32_t, Ranking> m_lists;
    std::set<std::int32_t> m_asked;  // the lists that are on their way
};

}  // namespace game
