/*
 * Runs the friend screen with its three tabs, each with its own list and rows. A tab click asks
 * for the game's friends, shows the list and draws what the models hold; notices then bring
 * requests for details or a redraw. ShowRows fits and fills the rows of the open tab, and UpdateUI
 * adds the counters, the buttons and the text for an empty list, then scrolls to the top. What
 * must not move the list therefore calls ShowRows alone.
 */
#include "game/screens/friends/FriendUILayer.h"

#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/notices/Questions.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/widgets/Grid.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

// The tip about a full list appears from 35 applications on: 34 shows none. 40 is only displayed
// here, as in "35/40".
constexpr std::size_t kMostApplications = 40, kNearlyFull = 35;

FriendModel& friends() {
    return FriendModel::GetInstance();
}

// Makes a button handler; the operations for all applicants name no single player, so 0 goes in
// place of the uin.
auto asksForAll(FriendOper oper) {
    return [oper] { friends().ReqOperGameFriend(0, oper); };
}

}  // namespace

FriendUILayer::FriendUILayer()
    : UIBaseLayer({.type = UI_TYPE_FRIEND, .popUp = true},
                  {.layout = "UI/FriendUI/FriendUI.csb",
                   .widgets = {{"Node_Tabs", &m_tabs},
                               {"ListView_ZankLRVFri", &m_lists[ServiceFriends]},
                               {"ListView_GameFri", &m_lists[GameFriends]},
                               {"ListView_Msg", &m_lists[Applications]},
                               {"Btn_AllAccept", &m_btnAllAccept, asksForAll(FriendOper::AcceptAll)},
                               {"Btn_AllReject", &m_btnAllReject, asksForAll(FriendOper::RejectAll)},
                               {"Txt_MaxNum", &m_count},
                               {"Txt_CurNum", &m_txtCurNum},
                               {"Txt_FullTips", &m_txtFullTips},
                               {"Txt_NoMsg", &m_nothing},
                               {"Btn_AddFri", &FriendUILayer::OnAddFriendClick},
                               {"Btn_close", &FriendUILayer::OnBtnCloseClick}},
                   .notices = {{NOTIFY_GET_FRIENDLIST, &FriendUILayer::UpdateUI},
                               {NOTIFY_FRIEND_REDPOINT, &FriendUILayer::ReqCurTabInfoList},
                               {NOTIFY_ON_QUESTION, &FriendUILayer::OnQuestion},
                               {NOTIFY_FRIEND_YIJIAN_SUCCESS, &FriendUILayer::OnAllAccRejHide},
                               {NOTIFY_GET_TO_FRIEND_LIMIT, &FriendUILayer::OnUpdateSendCoin},
                               {NOTIFY_ON_SEND_COIN, &FriendUILayer::OnSendCoinCallBack}}}) {}

void FriendUILayer::Start() {
    const bool isZank = LoginInfoManager::GetInstance().getLoginType() == LoginType::Zank;
    engine::setText(FindChildNode("Btn_ZankLRVFri/Text"), isZank ? "Zank好友" : "Lurvi好友");
    friends().getToFriendLimit();
    m_tabs.finishAddBox();
}

void FriendUILayer::OnTabClick(Tab tab) {
    friends().ReqGetGameFriend();
    for (int i = 0; i < Tabs; ++i) show(m_lists[i], i == tab);
    // These friends are fetched through the ranking by wealth, not by the request above.
    if (tab == ServiceFriends)
        RankListManager::GetInstance().refreshRankFromIndex(0, RANK_FRIENDS_WEALTH, 100);
    UpdateUI();
}

// --- the list

void FriendUILayer::UpdateUI() {
    // Must come first: the count below is the number of rows that this leaves in the open tab.
    ShowRows();
    const std::size_t count = m_rows[tab()].size();
    const bool isApplications = tab() == Applications;
    const bool hasApplicants = isApplications && count > 0;
    show(m_btnAllAccept, hasApplicants);
    show(m_btnAllReject, hasApplicants);
    show(m_count, isApplications);
    show(m_txtFullTips, isApplications && count >= kNearlyFull);
    engine::setText(m_txtCurNum, std::to_string(count) + "/" + std::to_string(kMostApplications));
    ShowWhyEmpty();
    m_lists[tab()]->jumpToTop();
}

void FriendUILayer::ShowWhyEmpty() {
    ListNews news = tab() == ServiceFriends ? friends().GetRelationNews() : friends().GetGameFriendNews();
    // Players are known by number here, so an empty list means that it hasn't been drawn with them
    // yet, not that there is nobody.
    if (!GetPlayers().empty()) news = {.isKnown = false, .isAsked = true};  // who they are is on its way
    showWhyEmpty(m_nothing, m_rows[tab()].empty(), news,
                 textOf(tab() == Applications ? "FriendNoMsg" : "FriendNobody"));
}

// Of whom nobody tells more, the number is shown.
void FriendUILayer::OnQuestion() {
    const bool isOnItsWay = NetManager::sharedNetManager().isOpen({CS_TAMBOHALL_FETCH_ONLINE_LIST});
    // With the request over and 12 players but no rows, the list is drawn with what is known. If
    // the numbers agree, only the text for an empty list is looked at, and the scroll position
    // stays.
    if (!isOnItsWay && m_rows[tab()].size() != GetPlayers().size()) return UpdateUI();
    ShowWhyEmpty();
}

std::vector<std::uint32_t> FriendUILayer::GetPlayers() const {
    const FriendModel& model = friends();
    if (tab() == ServiceFriends) return model.GetSortedFriendList(model.GetRelationData());
    if (tab() == GameFriends) return model.GetSortedFriendList(model.m_gameFriends);
    // Left in the model's order, unlike the friends, because ShowRows pairs applicants with their
    // texts by index.
    return model.m_recvApplyList;
}

// Whoever is in the open list has been seen.
void FriendUILayer::ShowRows() {
    // The marks are cleared before the red points are set, so the one on the open tab goes out in
    // the same call.
    if (tab() == GameFriends) friends().m_bNewFriendRedPoint = false;
    if (tab() == Applications) friends().m_bNewApplyRedPoint = false;
    show(FindChildNode("RedPoint_GameFri"), friends().m_bNewFriendRedPoint);
    show(FindChildNode("RedPoint_Msg"), friends().m_bNewApplyRedPoint);

    const auto players = GetPlayers();
    const auto& texts = friends().m_recvApplyNicks;
    auto& rows = m_rows[tab()];
    // Has to precede the loop, which indexes the rows unchecked.
    EnsureGridCount(m_lists[tab()], rows, int(players.size()));
    for (std::size_t i = 0; i < players.size(); ++i) {
        // There may be fewer texts than applicants: with 5 players and 3 texts the last two rows
        // get an empty one.
        if (tab() == Applications)
            rows[i]->ShowApplicant(players[i], i < texts.size() ? texts[i] : "");
        else
            rows[i]->ShowFriend(players[i]);
    }
    // Stores the new players and compares them with the old in one step. If 7, 9 is drawn again as
    // 7, 9, taps keep working; if it becomes 9 alone, the rows have moved and the reading time
    // begins anew for each.
    if (std::exchange(m_shown[tab()], players) == players) return;
    for (const auto& row : rows) row->ReadAnew();
}

void FriendUILayer::OnUpdateSendCoin() {
    ShowRows();  // where the list stands
}

// Who they are. The friends at the messaging service tell it with their list.
void FriendUILayer::ReqCurTabInfoList() {
    PlayerModel& players = PlayerModel::GetInstance();
    if (tab() == ServiceFriends) return;
    const auto& uins = tab() == GameFriends ? friends().m_gameFriends : friends().m_recvApplyList;
    // With nobody to ask about, no request is made whose answer could redraw the list, so it is
    // drawn at once.
    if (uins.empty()) return UpdateUI();
    players.ReqOnlineListInfo(uins, tab() == GameFriends);
    // The further status is asked for friends only, not for applicants.
    if (tab() == GameFriends) players.ReqBatchQueryPlayerStatus(uins);
}

void FriendUILayer::OnAllAccRejHide() {
    // Hidden without waiting for a new list; the next UpdateUI shows them again if applicants
    // remain.
    show(m_btnAllAccept, false);
    show(m_btnAllReject, false);
}

// --- what the player does

// Of failures the home screen tells.
void FriendUILayer::OnSendCoinCallBack(const CoinsSent& answer) {
    if (answer.result == 0) TipsLayer::showTips(textOf("sendCoinSuccess"));
}

void FriendUILayer::OnAddFriendClick() {
    openScreen(ways::AddFriend);
    friends().ReqFriendRecomm();
}

}  // namespace game
