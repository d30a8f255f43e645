// How the player stands among his friends at his messaging service, a list for each thing that counts.
//
//     auto& ranks = RankListManager::GetInstance();
//     ranks.refreshRankFromIndex(0, RANK_FRIENDS_WEEK, 100);     // "NOTIFY_RANKSUCCESS" when it has come
//     const RelationRank& week = ranks.GetRelationRankData(RANK_FRIENDS_WEEK);
//     if (week.myPlace > 0 && week.myPlace < before) tell(week.at(week.myPlace + 1));      // whom he has overtaken
#pragma once

#include <map>

#include "game/models/NetModel.h"

namespace game {

enum RankList : std::int32_t {
    RANK_FRIENDS_WEEK = 2002,       // games of this week
    RANK_FRIENDS_WEALTH = 2005,     // his friends, whatever the order
    RANK_FRIENDS_FLIP_WEEK = 2010,  // the same for the flip variant
};

struct RankedFriend {
    std::int32_t place = 0;  // from 1
    std::uint32_t uin = 0;
    std::int32_t value = 0;
    std::int32_t vipFlags = 0;  // as in PlayerOnlineInfo
    std::string openId{}, nick{}, picture{};
};

struct RelationRank {
    std::int32_t myPlace = 0;  // 0: none
    std::vector<RankedFriend> friends{};

    const RankedFriend* at(int place) const;  // null: nobody is there
};

class RankListManager : public NetModel<RankListManager> {
public:
    void forgetPlayer() override { m_relations.clear(); }

    void refreshRankFromIndex(int index, RankList list, int count);
    const RelationRank& GetRelationRankData(RankList list) const;  // an empty one until it has come

    // A list has come.
    void OnResponseRelationRankDate(std::int32_t list, RelationRank rank);

private:
    friend NetModel;
    static std::span<const Route> routes();

    std::map<std::int32_t, RelationRank> m_relations;
};

}  // namespace game
