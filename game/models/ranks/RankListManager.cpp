#include "game/models/ranks/RankListManager.h"

#include <algorithm>

#include "game/bridge/community/CommunityCommands.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Notices.h"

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

void RankListManager::OnResponseRelationRankDate(std::int32_t list, RelationRank rank) {
    PlayerModel& players = PlayerModel::GetInstance();
    std::vector<std::uint32_t> uins;
    for (const RankedFriend& other : rank.friends) {
        uins.push_back(other.uin);
        if (players.GetPlayerInfo(other.uin)) continue;
        PlayerOnlineInfo& player = players.AddPlayerInfo(other.uin);
        player.strNickName = other.nick;
        player.strDisplayNick = displayNick(other.nick);
        player.strFaceUrl = other.picture;
        player.iZankVipFlag = other.vipFlags;
    }
    m_relations[list] = std::move(rank);
    engine::notices().post(NOTIFY_RANKSUCCESS);
    players.ReqBatchQueryPlayerStatus(uins);
    players.ReqOnlineListInfo(uins, false);
}

const RelationRank& RankListManager::GetRelationRankData(RankList list) const {
    static const RelationRank kNone;
    const auto known = m_relations.find(list);
    return known == m_relations.end() ? kNone : known->second;
}

}  // namespace game
