/*
 * Asks the servers for ranking lists and keeps the latest of each by its number.
 * refreshRankFromIndex() sends the question and starts a wait; the routes bring the answer to
 * OnRelationRank() or OnWorldRank(), which turn it into a Ranking. The two OnResponse methods then
 * make its players known to PlayerModel, keep the list, post the notices and ask who is online. An
 * answer about friends, a failure among them, or the end of the wait takes the number out of
 * m_asked through noteEnd().
 */
#include "game/models/ranks/RankListManager.h"

#include <algorithm>

#include "engine/loop/Ticker.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/log/Log.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/player/HeadPictures.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Friends.h"
#include "game/notices/Questions.h"
#include "hall/community/messages/Ranks.h"

namespace game {
namespace {

constexpr std::int32_t kWorld = 1000, kFriends = 2000;

// 3 and 4 have never been in use.
bool isList(std::int32_t list, std::int32_t circle) {
    // Looked at first, so that the difference below is above 0 and cannot overflow. 2011 is a list
    // of friends by its 11; against kWorld it gives 1011 and is none.
    if (list <= circle) return false;
    const std::int32_t kind = list - circle;
    return kind <= 11 && kind != 3 && kind != 4;
}

// The messaging service's marks of its members: bits of three, as it sends them.
std::int32_t vipFlagsOf(const std::uint8_t (&marks)[22]) {
    // The top bit of the first byte becomes bit 0, the two lowest of the second become bits 1 and
    // 2. 0x80 and 0x02 make 1 + 4 = 5.
    return (marks[0] >> 7 & 1) | (marks[1] & 1) << 1 | (marks[1] >> 1 & 1) << 2;
}

// The service has them in many sizes, and adds the wanted one to the address.
std::string smallPicture(std::string_view address) {
    // No address stays none; otherwise "40" alone would pass for one.
    return address.empty() ? std::string() : std::string(address) + "40";
}

RankedPlayer friendOf(const SorvGame::_ResponseRelationRankPara::RankInfo& info) {
    const auto& more = info.m_stExData;
    return {.place = info.m_iRank,
            .uin = info.m_unUin,
            .value = info.m_iValue,
            .vipFlags = vipFlagsOf(more.m_abIdent),
            .openId = std::string(info.text_m_abOpenID()),
            .nick = oneLine(more.text_m_abNick()),
            .picture = smallPicture(more.text_m_abAlbumURL())};
}

// What is known of the player himself comes with his profile alone.
void meet(const RankedPlayer& other) {
    PlayerModel& players = PlayerModel::GetInstance();
    if (other.uin == players.GetMyUin()) return;
    // A profile that is there already keeps its nick, picture address and flags; the ranking fills
    // in new ones alone.
    if (!players.GetPlayerInfo(other.uin)) {
        PlayerOnlineInfo& player = players.AddPlayerInfo(other.uin);
        player.strNickName = other.nick;
        player.strDisplayNick = displayNick(other.nick);
        player.strFaceUrl = other.picture;
        player.iZankVipFlag = other.vipFlags;
    }
    HeadPictures::GetInstance().GetHeadImgByUrl(*players.GetPlayerInfo(other.uin));
}

std::vector<std::uint32_t> uinsOf(const Ranking& ranking) {
    std::vector<std::uint32_t> uins;
    for (const RankedPlayer& player : ranking.players) uins.push_back(player.uin);
    return uins;
}

}  // namespace

// Searches by the place itself, not by position, so gaps in the list do no harm; where two share a
// place the first is taken. The pointer leads into players and lasts no longer than its contents.
const RankedPlayer* Ranking::at(int place) const {
    const auto found = std::ranges::find(players, place, &RankedPlayer::place);
    return found == players.end() ? nullptr : &*found;
}

std::span<const RankListManager::Route> RankListManager::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_RELATION_RANK, &RankListManager::OnRelationRank>,
        route<SC_TAMBOHALL_WORLD_RANK, &RankListManager::OnWorldRank>,
    };
    return kRoutes;
}

void RankListManager::refreshRankFromIndex(int index, std::int32_t list, int count) {
    constexpr float kPatience = 15;
    m_asked.insert(list);
    const std::string key = "NoAnswer" + std::to_string(list);
    // Asking again for a list starts its wait anew. The key carries the number, as in
    // "NoAnswer2002", so the waits of different lists don't disturb one another.
    engine::ticker().cancel(this, key);
    engine::ticker().once(this, key, kPatience, [this, list](float) { noteEnd(list); });
    if (isList(list, kFriends))
        request(CS_TAMBOHALL_FRIEND_RANK, {.iRankID = list, .iStart = index, .iCount = count});
    else
        request(CS_TAMBOHALL_WORLD_RANK,
                {.nRankID = std::int16_t(list), .iStart = index, .nCount = std::int16_t(count)});
}

// The bridge counts these among no questions, so nobody else tells when no answer comes.
void RankListManager::noteEnd(std::int32_t list) {
    // Whichever comes first, the answer or the end of the wait, erases the number and posts; the
    // other finds nothing to erase and stays silent.
    if (m_asked.erase(list)) engine::notices().post(NOTIFY_ON_QUESTION, CS_TAMBOHALL_FRIEND_RANK);
}

// --- answers

void RankListManager::OnRelationRank(const SorvGame::_ResponseRelationRankPara& ranks) {
    // A failed answer leaves the list as it was and just ends the question.
    if (ranks.m_shResultID != 0) {
        warn("ranks of friends: result " + std::to_string(ranks.m_shResultID));
        return noteEnd(ranks.m_iRankID);
    }
    Ranking ranking{.myPlace = ranks.m_iMyRank};
    for (const auto& info : ranks.list_m_stRankInfo()) ranking.players.push_back(friendOf(info));
    // The reply gives the player's place by itself but his value just in his own row. If he isn't
    // among the rows, myValue stays 0 though myPlace may be set.
    const auto me = std::ranges::find(ranking.players, ranks.m_unUin, &RankedPlayer::uin);
    if (me != ranking.players.end()) ranking.myValue = me->value;
    // The list is kept before its question ends. The other way round, GetListNews() could for a
    // moment show a first list as neither known nor asked for.
    OnResponseRelationRankDate(ranks.m_iRankID, std::move(ranking));
    noteEnd(ranks.m_iRankID);
}

void RankListManager::OnWorldRank(const SorvGame::_ResponseWorldRankPara& ranks) {
    // The player's own place and score come apart from the rows, so he may be 777th in a list of
    // 300.
    Ranking ranking{.myPlace = ranks.stPlayerBestRankInfo.iRank,
                    .myValue = ranks.stPlayerBestRankInfo.iBestScore};
    for (const auto& info : ranks.list_astBestRankInfos())
        ranking.players.push_back({.place = info.iRank, .uin = info.dwUin, .value = info.iBestScore});
    OnResponseWorldRankDate(ranks.nRankID, std::move(ranking));
}

void RankListManager::OnResponseRelationRankDate(std::int32_t list, Ranking ranking) {
    // Told before the new list replaces the old, so that a listener can compare this place with
    // the one still kept.
    if (list == RANK_FRIENDS_WEEK) engine::notices().post(NOTIFY_RANKUP_DATA, ranking.myPlace);
    std::ranges::for_each(ranking.players, meet);
    // Taken before the move below, which empties the ranking's players.
    const auto uins = uinsOf(ranking);
    // A number that is no list of friends is not kept, but its players have been met and the
    // notices still go out.
    if (isList(list, kFriends)) m_lists[list] = std::move(ranking);
    engine::notices().post(NOTIFY_RANKSUCCESS);
    PlayerModel::GetInstance().ReqBatchQueryPlayerStatus(uins);
    // This list is also that of his friends, where he reads who is online.
    PlayerModel::GetInstance().ReqOnlineListInfo(uins, list == RANK_FRIENDS_WEALTH);
}

// Without anybody in it the last one holds.
void RankListManager::OnResponseWorldRankDate(std::int32_t list, Ranking ranking) {
    if (ranking.players.empty()) return;
    for (const RankedPlayer& player : ranking.players) {
        meet(player);
        // The player himself may have no profile yet, since meet() doesn't make one for him.
        if (auto* info = PlayerModel::GetInstance().GetPlayerInfo(player.uin))
            info->iWorldRank = player.place;
    }
    const auto uins = uinsOf(ranking);
    if (isList(list, kWorld)) m_lists[list] = std::move(ranking);
    engine::notices().post(NOTIFY_RANKSUCCESSWORLD);
    PlayerModel::GetInstance().ReqOnlineListInfo(uins, false);
}

// --- what is known

ListNews RankListManager::GetListNews(std::int32_t list) const {
    return {.isKnown = m_lists.contains(list), .isAsked = m_asked.contains(list)};
}

const Ranking& RankListManager::find(std::int32_t list) const {
    // Static, because callers get a reference that must outlive the call. A reference to a kept
    // list survives the arrival of others, changes its contents when a newer one comes, and ends
    // with forgetPlayer().
    static const Ranking kNone;
    const auto known = m_lists.find(list);
    return known == m_lists.end() ? kNone : known->second;
}

std::span<const RankedPlayer> RankListManager::GetCommonRankDate(std::int32_t list) const {
    constexpr std::size_t kMost = 120;
    const std::span<const RankedPlayer> all = find(list).players;
    // Cut to the size, as first() must not ask for more than there is: 300 players give 120, and
    // 20 give 20.
    return all.first(std::min(all.size(), kMost));
}

int RankListManager::CheckMatchRankHonor(int rank, std::uint32_t uin) const {
    constexpr int kHighest = 9, kBestOfThem = 10, kPlaces = 50;
    // Rank 9 alone can be raised, and uin 0 stands for nobody. Place 50 in the kept world list
    // makes it 10, place 51 leaves it 9; so does a list that hasn't come yet.
    if (rank != kHighest || uin == 0) return rank;
    const auto& best = find(RANK_WORLD_MATCH).players;
    const auto found = std::ranges::find(best, uin, &RankedPlayer::uin);
    return found != best.end() && found->place <= kPlaces ? kBestOfThem : rank;
}

}  // namespace game
