/*
 * Puts the friends screens into chosen states so that pictures of them can be taken. The table at
 * the end pairs a name with a function that fills the shared player, friend and rank models with
 * invented people, opens a screen and often taps its way further in. The models are singletons, so
 * what one picture leaves in them is there for the next until it is overwritten. Changes made
 * through afterTheServers come later, by the ticker, and are announced by a notice.
 */
#include "engine/loop/Ticker.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/notices/Friends.h"
#include "game/notices/Players.h"
#include "game/screens/friends/FriendState.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/Players.h"

namespace game {
namespace {

// 20003 has an empty nick, and 20004 has the longest one together with a two-digit VIP level, so
// rows get their extremes from here.
constexpr struct {
    std::uint32_t uin;
    const char* nick;
    int state, vip, score;
    bool isWoman;
} kPlayers[] = {{20001, "黄老将", STATE_ONLINE, 3, 2600, false},
                {20002, "棋坛小燕", STATE_PLAYING, 0, 1150, true},
                {20003, "", 0, 1, 760, false},
                {20004, "雷区勿近，工兵先行", STATE_ONLINE, 12, 1320, false},
                {20005, "司令夫人", 0, 5, 1980, true},
                {20006, "炸弹狂人", STATE_ONLINE, 0, 410, false}};

// The scene goes back to 0 first, since inviteToMatch leaves another number in the shared session.
void meetPlayers() {
    TableSession::GetInstance().setCurGameSceneID(0);
    Ranking rank;
    for (const auto& [uin, nick, state, vip, score, isWoman] : kPlayers) {
        PlayerOnlineInfo& player = PlayerModel::GetInstance().AddPlayerInfo(uin);
        player.strNickName = player.strDisplayNick = nick;
        player.strFacePath = isWoman ? "AtlasCommon/bg_head_woman.png" : "";
        player.iOnlineState = state;
        player.iVipLevel = vip;
        player.iJQMilitaryRankScore = score;
        player.iPlayInfoResult = 0;
        rank.players.push_back({.uin = uin});
    }
    FriendModel& friends = FriendModel::GetInstance();
    // Texts belong to applicants by position: 20005 has an empty one, and 20099 is not in
    // kPlayers, so his row must do without a name or picture from there.
    friends.m_gameFriends = {20001, 20002, 20003};
    friends.m_recvApplyList = {20004, 20005, 20099};
    friends.m_recvApplyNicks = {"昨天那局真精彩，加个好友吧！", "", "一起下棋"};
    // 20001 and 20002 are friends already and 20005 has been applied to; 20006 alone is in no
    // other list.
    friends.m_recommList = {20004, 20005, 20006, 20001, 20002};
    friends.m_sentApplyList = {20005};
    friends.m_giftLimit.iM_iResultID = 0;
    friends.m_giftLimit.stM_stMailLimitBlob.add_astM_stSentUserList().dwM_uiUin = 20002;
    // Handed over as if the server had answered. The ranking carries numbers only; names and
    // scores were put into PlayerModel above.
    RankListManager::GetInstance().OnResponseRelationRankDate(RANK_FRIENDS_WEALTH, rank);
}

void openFriends(const char* tab) {
    meetPlayers();
    openScreen(ways::Friends);
    if (tab) tap(tab);
}

// The servers have answered by then, and would say something else.
void afterTheServers(const std::function<void(FriendModel&)>& change) {
    FriendModel& friends = FriendModel::GetInstance();
    // The change is copied into the timer because the caller's function is gone by then; the model
    // is a singleton and may be held by reference.
    engine::ticker().once(&friends, "pictures", 0.8f, [&friends, change](float) {
        change(friends);
        engine::notices().post(NOTIFY_GET_FRIENDLIST);
    });
}

void openManyApplications() {
    openFriends("Btn_Msg");
    afterTheServers([](FriendModel& friends) {
        // Both lists get the same length, since a text is found by its applicant's position.
        friends.m_recvApplyList.assign(38, 20004);
        friends.m_recvApplyNicks.assign(38, "交个棋友");
    });
}

void openWithoutFriends(const Way<>& way) {
    TableSession::GetInstance().setCurGameSceneID(0);
    openScreen(way);
    afterTheServers([](FriendModel& friends) {
        friends.m_gameFriends.clear();
        // An empty ranking is still an answer, so the screen can tell "nobody" from "not yet".
        RankListManager::GetInstance().OnResponseRelationRankDate(RANK_FRIENDS_WEALTH, {});
    });
}

void openAddFriend() {
    meetPlayers();
    openScreen(ways::AddFriend);
}

void typeNumber() {
    openAddFriend();
    tap("Btn_ShowKB");
    for (const char digit : std::string("20004")) tap(std::string("Btn_KB") + digit);
}

void find(std::uint32_t uin) {
    typeNumber();
    // Assigns one friend or none: 20001 becomes a friend, while 20004 leaves the list empty and is
    // found as a stranger.
    FriendModel::GetInstance().m_gameFriends.assign(uin == 20001, uin);
    for (int i = 0; i < 1; ++i) tap("Btn_KBDel");
    // Only the last digit is exchanged: 20004 loses its 4 and gets a 1 for 20001. A number that
    // doesn't begin with 2000 would not be typed correctly.
    tap("Btn_KB" + std::to_string(uin % 10));
    tap("Btn_Search");
    engine::notices().post(NOTIFY_GET_PLAYER_INFO, uin);
}

void beInvited(std::uint32_t by) {
    meetPlayers();
    FriendModel::GetInstance().m_inviteQueue.push_back({.dwSrcUin = by, .iSceneID = 11087});
    openScreen(ways::Invitation);
}

void inviteToMatch() {
    meetPlayers();
    // Must follow meetPlayers, which sets the scene to 0.
    TableSession::GetInstance().setCurGameSceneID(51087);
    openScreen(ways::InviteFriends);
}

// "many applications" waits 1.6 seconds because its lists are exchanged only after 0.8.
const Pictures kFriends = {
    "friends",
    {
        {"friends", [] { openFriends(nullptr); }},
        {"made here", [] { openFriends("Btn_GameFri"); }},
        {"applications", [] { openFriends("Btn_Msg"); }},
        {"many applications", openManyApplications, {.after = 1.6f}},
        {"no friends", [] { openWithoutFriends(ways::Friends); }},
        {"add a friend", openAddFriend},
        {"a number", typeNumber},
        {"found", [] { find(20004); }},
        {"found a friend", [] { find(20001); }},
        {"application", [] { openScreen(ways::AskForFriendship, 20004u); }},
        {"invited", [] { beInvited(20001); }},
        {"invited by a stranger", [] { beInvited(20098); }},
        {"invite", [] { meetPlayers(), openScreen(ways::InviteFriends); }},
        {"invite to a match", inviteToMatch},
        {"nobody to invite", [] { openWithoutFriends(ways::InviteFriends); }},
    },
};

}  // namespace
}  // namespace game
