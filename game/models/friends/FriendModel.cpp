/*
 * Keeps the lists of friends, applicants and recommended players, and who has got coins, as the
 * server last told them. A request goes out, routes() leads the answer to its handler, and the
 * handler stores it; notices tell the screens of new friend lists and of coins. A refused answer
 * leaves the friend and recommended lists as they were. When a friendship changes, nothing is
 * worked out here: the lists are asked for again. Init starts these lists afresh but leaves the
 * group alone, while forgetPlayer drops both.
 */
#include "game/models/friends/FriendModel.h"

#include <map>

#include "engine/loop/Ticker.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/log/Log.h"
#include "game/models/MatchModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/notices/Friends.h"
#include "game/notices/Login.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Login.h"
#include "game/text/StringParser.h"
#include "messages/runtime/Exchange.h"

namespace game {
namespace {

using Uins = std::vector<std::uint32_t>;

constexpr const char* kNews = "AskForNews";

bool contains(std::span<const std::uint32_t> uins, std::uint32_t uin) {
    return std::ranges::find(uins, uin) != uins.end();
}

// --- who is shown before whom

int strengthOf(const PlayerOnlineInfo& player) {
    return std::max(player.iJQMilitaryRankScore, player.iFFQMilitaryRankScore);
}

// Null counts as rank 0, so orderOf can compare with the player himself even before his own data
// has come.
int matchRankOf(const PlayerOnlineInfo* player) {
    return player ? player->stMatchInfo.astMatchInfoData[0].iMatchCurrRank : 0;
}

// The smallest comes first.
std::tuple<int, int, int> orderOf(const PlayerOnlineInfo& player) {
    constexpr int kOnline = 1, kPlaying = 2;
    const int state = player.iOnlineState;
    // Online gives 0, playing 1 and any other state 2. The group decides first, so scores and
    // ranks compare only within it.
    const int group = state == kOnline ? 0 : state == kPlaying ? 1 : 2;
    // Scores are negated because the smallest comes first: of two who are online, -500 stands
    // before -100.
    if (!MatchModel::IsMatchMode()) return {group, 0, -strengthOf(player)};
    const int rank = matchRankOf(&player);
    // In matches, who is at most one rank away from the player comes before the rest of his group:
    // if his own rank is 5, ranks 4 to 6 are near, and 6 leads.
    const bool isFar = std::abs(rank - matchRankOf(PlayerModel::GetInstance().GetMyInfo())) > 1;
    return {group, isFar, -rank};
}

// What he reads when it is done.
const std::map<FriendOper, const char*> kOperTips = {
    {FriendOper::Apply, "FriApplySuccessTips"},
    {FriendOper::Accept, "FriendAddSuccess"},
    {FriendOper::AcceptAll, "FriendAddSuccess"},
    {FriendOper::Delete, "FriendDeleteSuccess"},
};

}  // namespace

std::span<const FriendModel::Route> FriendModel::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_FRIEND_RECOMM, &FriendModel::RspFriendRecomm>,
        route<SC_TAMBOHALL_GAME_FRIEND, &FriendModel::RspGetGameFriend>,
        route<SC_TAMBOHALL_OPER_GAME_FRIEND, &FriendModel::RspOperGameFriend, &FriendModel::OnNoOper>,
        route<SC_TAMBOHALL_PRESENT_GIFT, &FriendModel::OnPresentGiftToFriend, &FriendModel::OnNoGift>,
        route<SC_TAMBOHALL_TO_FRIEND_LIMIT, &FriendModel::onGetToFriendLimit, &FriendModel::askAgain>,
        route<SC_TAMBOHALL_FRIEND_GROUP_INVITE, &FriendModel::RspFriendGroupInvite>,
        route<SC_TAMBOHALL_FRIEND_GROUP_INVITE_CONFIRM, &FriendModel::RspFriendGroupInviteConfirm>,
        route<SC_TAMBOHALL_FRIEND_NOTIFY_EVENT, &FriendModel::RspFriendNotifyEvent>,
        route<SC_TAMBOHALL_GROUP_MEMBER_READY, &FriendModel::RspGroupMemberReady>,
        route<SC_TAMBOHALL_GROUP_READY, &FriendModel::RspGroupReady>,
        route<SC_TAMBOHALL_GROUP_NOTIFY_EVENT, &FriendModel::RspGroupNotifyEvent>,
    };
    return kRoutes;
}

// Invitations and the group outlive new configuration.
FriendModel::FriendModel() = default;
FriendModel::~FriendModel() = default;

void FriendModel::Init() {
    NetModel::Init();
    // Replaces just the FriendLists part. The next friend list then counts as the first again,
    // which raises no mark for new friends.
    static_cast<FriendLists&>(*this) = {};
    // Before the login, and in a game, the invitation waits until he is back home.
    engine::notices().observe(this, NOTIFY_ON_WAKEUP, [this] {
        const bool isLoggedIn = !UIManager::GetInstance().GetUILayer(UI_TYPE_LOGIN_CHOOSE);
        if (isLoggedIn && !isPlayed(Play::Game)) FollowInvitation();
    });
}

// The delayed question of RspOperGameFriend is found by the name kNews. Left running, it would
// still ask for news after the player has changed.
void FriendModel::forgetPlayer() {
    engine::ticker().cancel(this, kNews);
    static_cast<FriendLists&>(*this) = {};
    static_cast<FriendGroup&>(*this) = {};
}

// --- friends

bool FriendModel::IsMyGameFriend(std::uint32_t uin) const {
    return uin == PlayerModel::GetInstance().GetMyUin() || contains(m_gameFriends, uin);
}

bool FriendModel::IsInSendApplyList(std::uint32_t uin) const {
    return contains(m_sentApplyList, uin);
}

// These friends are read from their wealth ranking, in which the player himself may stand as well;
// he is left out.
Uins FriendModel::GetRelationData() const {
    Uins uins;
    for (const RankedPlayer& other :
         RankListManager::GetInstance().GetRelationRankData(RANK_FRIENDS_WEALTH).players)
        if (other.uin != PlayerModel::GetInstance().GetMyUin()) uins.push_back(other.uin);
    return uins;
}

Uins FriendModel::GetAllFriend() const {
    Uins uins = GetRelationData();
    // The search needs its own copy of the relations, since the vector grows while it is being
    // filled. Relations 1, 2 and game friends 2, 3 give 1, 2, 3.
    std::ranges::copy_if(m_gameFriends, std::back_inserter(uins),
                         [relations = uins](std::uint32_t uin) { return !contains(relations, uin); });
    return uins;
}

ListNews FriendModel::GetGameFriendNews() const {
    return {.isKnown = !m_bFirstListPending, .isAsked = isOpen({CS_TAMBOHALL_GET_GAME_FRIEND})};
}
ListNews FriendModel::GetRelationNews() const {
    return RankListManager::GetInstance().GetListNews(RANK_FRIENDS_WEALTH);
}
ListNews FriendModel::GetRecommNews() const {
    return {.isKnown = m_hasRecomm, .isAsked = isOpen({CS_TAMBOHALL_FRIEND_RECOMM})};
}

int FriendModel::GetAllOnlineFriendNum() const {
    return int(std::ranges::count_if(GetAllFriend(), [](std::uint32_t uin) {
        const PlayerOnlineInfo* player = PlayerModel::GetInstance().GetPlayerInfo(uin);
        return player && player->iOnlineState != 0;
    }));
}

Uins FriendModel::GetSortedFriendList(Uins uins) const {
    const auto find = [](std::uint32_t uin) { return PlayerModel::GetInstance().GetPlayerInfo(uin); };
    // orderOf needs the data of everyone, so a single unknown player leaves the whole list as it
    // came. The sort is stable: equal players keep their order.
    if (std::ranges::all_of(uins, find))
        std::ranges::stable_sort(uins, {}, [&find](std::uint32_t uin) { return orderOf(*find(uin)); });
    return uins;
}

void FriendModel::ReqGetGameFriend() {
    request(CS_TAMBOHALL_GET_GAME_FRIEND);
}

void FriendModel::RspGetGameFriend(const Murnel::CRspGetGameFriendPara& lists) {
    if (lists.iResult != 0) return;  // what was known still holds
    const auto friends = lists.stGameUinList.list_UinList();
    const auto applicants = lists.stRecvApplyList.list_UinList();
    // Growth in number raises a mark, so this must run before the new lists are stored. Going from
    // 2 friends to 3 does it; the first list does not, as its friends are not new. Applicants have
    // no such exception: even the first list raises their mark if somebody is in it.
    if (friends.size() > m_gameFriends.size() && !m_bFirstListPending) m_bNewFriendRedPoint = true;
    if (applicants.size() > m_recvApplyList.size()) m_bNewApplyRedPoint = true;
    m_bFirstListPending = false;

    const auto keep = [](auto& list, const auto& uins) { list.assign(uins.begin(), uins.end()); };
    keep(m_gameFriends, friends);
    keep(m_sentApplyList, lists.stSentApplyList.list_UinList());
    keep(m_recvApplyList, applicants);
    // The texts are kept by position, entry n belonging to entry n of m_recvApplyList, so both are
    // renewed together.
    m_recvApplyNicks.clear();
    for (const Murnel::CApplyStr& text : lists.stRecvApplyList.list_astApplyStr())
        m_recvApplyNicks.emplace_back(text.text_szApplyStr());
    engine::notices().post(NOTIFY_FRIEND_REDPOINT);
}

// --- players whom he may like

void FriendModel::ReqFriendRecomm() {
    // Without his own data there is no score to send, and nothing is asked.
    if (const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo())
        request(CS_TAMBOHALL_FRIEND_RECOMM, {.dwUin = me->dwUin, .iScore = strengthOf(*me)});
}

// One whom he has met in games, then those who play a lot, then the others he has met.
void FriendModel::RspFriendRecomm(const AppStatusSvr::CRspFriendRecommPara& players) {
    constexpr std::size_t kMostMet = 5, kMost = 10;
    if (players.iResult != 0) return;
    m_hasRecomm = true;
    const Uins relations = GetRelationData();
    const auto strangers = [&relations](std::span<const std::uint32_t> uins, std::size_t most) {
        Uins chosen;
        for (const std::uint32_t uin : uins)
            if (chosen.size() < most && !contains(relations, uin)) chosen.push_back(uin);
        return chosen;
    };
    // At most 5 whom he has met are taken, and relations are passed over. The active ones fill up
    // to 10: with 5 met there is room for 5, with 2 for 8, with none for 10.
    const Uins met = strangers(players.list_GamePlayerList(), kMostMet);
    m_recommList = strangers(players.list_ActivePlayerList(), kMost - met.size());
    if (!met.empty()) {
        // The first whom he has met goes to the front and the others behind the active ones: 1 to
        // 5 and 101 to 105 become 1, 101 to 105, 2 to 5.
        m_recommList.insert(m_recommList.begin(), met.front());
        m_recommList.insert(m_recommList.end(), met.begin() + 1, met.end());
    }
    PlayerModel::GetInstance().ReqOnlineListInfo(m_recommList, false);
}

// --- what he does about them

void FriendModel::ReqOperGameFriend(std::uint32_t peerUin, FriendOper oper, std::string_view text) {
    TCMD_OPER_GAME_FRIEND operation{.iOperType = int(oper), .dwPeerUin = peerUin};
    gemlo_pdx::put(operation.szApply.data(), operation.szApply.size() - 1, text, text.size());
    request(CS_TAMBOHALL_OPER_GAME_FRIEND, operation);
}

void FriendModel::ShowError(const std::string& key, int code, bool hasText) {
    const std::string number = std::to_string(code);
    TipsLayer::showTips(hasText ? textOf(key + number) : textOf(key) + number);
}

void FriendModel::RspOperGameFriend(const Murnel::CRspOperGameFriendPara& result) {
    constexpr int kTold[] = {14, 24, 25, 26, 27};
    if (result.iResult != 0)
        return ShowError("FriOperErrorTips", result.iResult, std::ranges::count(kTold, result.iResult));
    const auto oper = FriendOper(result.nOperType);
    const bool isOthers = result.chOperMode != 0;
    // Somebody else has done it, so he gets no tip, and the lists are asked for a second later. An
    // application raises its mark without waiting for them.
    if (isOthers) {
        constexpr float kPause = 1;  // many may do something at once
        if (oper == FriendOper::Apply) m_bNewApplyRedPoint = true;
        return engine::ticker().once(this, kNews, kPause, [this](float) { AskForNews(); });
    }
    // No list is changed by this handler; the new state comes with the lists asked for here.
    // RejectAll is not in kOperTips and passes without a tip.
    AskForNews();
    if (const auto tip = kOperTips.find(oper); tip != kOperTips.end())
        TipsLayer::showTips(textOf(tip->second));
    if (oper == FriendOper::AcceptAll || oper == FriendOper::RejectAll)
        engine::notices().post(NOTIFY_FRIEND_YIJIAN_SUCCESS);
}

// Both sorts of friends are renewed: the game's own list, and the ranking from which
// GetRelationData takes the others.
void FriendModel::AskForNews() {
    ReqGetGameFriend();
    for (const RankList list : {RANK_FRIENDS_WEALTH, RANK_FRIENDS_WEALTH_WEEK})
        RankListManager::GetInstance().refreshRankFromIndex(0, list, 100);
    request(CS_TAMBOHALL_QUERY_TASK_LIST);  // some tasks are about friends
}

// The server may have done it all the same.
void FriendModel::OnNoOper(const Unanswered& operation) {
    tellPlayer(operation);
    ReqGetGameFriend();
}
void FriendModel::OnNoGift(const Unanswered& gift) {
    tellPlayer(gift);
    getToFriendLimit();
}

// --- coins for friends

bool FriendModel::CanSendCoin(std::uint32_t uin) const {
    const auto sent = m_giftLimit.stM_stMailLimitBlob.list_astM_stSentUserList();
    // The record holds -1 until an answer has come, and until then nobody can be given anything.
    return m_giftLimit.iM_iResultID != -1 &&
           std::ranges::find(sent, uin, &MailMsgPara::SentInfo::dwM_uiUin) == sent.end();
}

void FriendModel::getToFriendLimit() {
    request(CS_TAMBOHALL_GET_TO_FRIEND_LIMIT);
}

void FriendModel::onGetToFriendLimit(const MailMsgPara::CRspFetchGiftMailLimit& limit) {
    m_giftLimit = limit;
    engine::notices().post(NOTIFY_GET_TO_FRIEND_LIMIT, limit);
}

void FriendModel::sendCoin(std::uint32_t uin) {
    constexpr std::int32_t kCoinGift = 2004000003;
    request(CS_TAMBOHALL_PRESENT_GIFT, {.iItemID = kCoinGift, .dwDstUin = uin});
}

// To whom they went is known from the question: the answer may name the friend, or who has given.
void FriendModel::OnPresentGiftToFriend(const MailMsgPara::CRspPresentGiftToFriend& reply,
                                        const Answer& answer) {
    // The receiver named in the question counts; the uin in the reply serves only when there is no
    // such question.
    const auto* gift = answer.question ? answer.question->get(CS_TAMBOHALL_PRESENT_GIFT) : nullptr;
    const std::uint32_t uin = gift ? gift->dwDstUin : reply.dwM_uiUin;
    note("OnPresentGiftToFriend " + std::to_string(uin) + ": " + gemlo_pdx::summary(reply));
    // Posted before the result is looked at, so that listeners hear of failures as well.
    engine::notices().post(NOTIFY_ON_SEND_COIN,
                           CoinsSent{.uin = uin, .result = reply.iM_iResultID, .reply = reply});
    if (reply.iM_iResultID != 0) return;
    // One less for today. He could give again before the server's list has come.
    m_giftLimit.stM_stMailLimitBlob.add_astM_stSentUserList().dwM_uiUin = uin;
    engine::notices().post(NOTIFY_GET_TO_FRIEND_LIMIT, m_giftLimit);
    getToFriendLimit();
}

}  // namespace game
