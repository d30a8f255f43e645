#include "game/models/ranks/RankListManager.h"

#include <algorithm>

#include "game/bridge/community/CommunityCommands.h"

namespace game {

const RankedFriend* RelationRank::at(int place) const {
    const auto found = std::ranges::find(friends, place, &RankedFriend::place);
    return found == friends.end() ? nullptr : &*found;
}

std::span<const RankListManager::Route> RankListManager::routes() {
    return {};
}

void RankListManager::refreshRankFromIndex(int index, RankList list, int count) {
    request(CS_TAMBOHALL_FRIEND_RANK, {.iRankID = list, .iStart = index, .iCount = count});
}

const RelationRank& RankListManager::GetRelationRankData(RankList list) const {
    static const RelationRank kNone;
    const auto known = m_relations.find(list);
    return known == m_relations.end() ? kNone : known->second;
}

}  // namespace game
