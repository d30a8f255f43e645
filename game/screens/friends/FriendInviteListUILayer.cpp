/*
 * Lists the friends who can be called to the table, with the number online and the total. Start
 * asks for the friend lists that are still empty and for who is online, then draws what the models
 * already hold. Later the notices drive it: a new friend list redraws everything, a red point asks
 * again who is online, and a change in the open questions touches the text for an empty list.
 * Nothing is kept here but the rows, since players and counts are read from the models at each
 * redraw.
 */
#include "game/screens/friends/FriendInviteListUILayer.h"

#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/MatchModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/notices/Friends.h"
#include "game/notices/Questions.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/widgets/Grid.h"
#include "game/shell/widgets/Once.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

FriendModel& friends() {
    return FriendModel::GetInstance();
}

}  // namespace

FriendInviteListUILayer::FriendInviteListUILayer()
    : UIBaseLayer({.type = UI_TYPE_FRIEND_INVITE_LIST,
                   .replace = true,
                   .showMask = false,
                   .bgNameForSideHide = "Img_ListBg"},
                  {.layout = "UI/FriendInviteUI/FriendInviteListUI.csb",
                   .widgets = {{"ListView_FriendList", &m_listView},
                               {"Txt_OnlineNum", &m_txtOnline},
                               {"Txt_TotalNum", &m_txtTotal},
                               {"NodeMatchRankTip", &m_matchRanks},
                               {"Node_Nobody", &m_nobody},
                               {"Btn_InviteZankLRV", once([this] { OnBtnInviteZankLRVClick(); })},
                               {"Btn_Switch", &FriendInviteListUILayer::OnBtnCloseClick}},
                   .notices = {{NOTIFY_GET_FRIENDLIST, &FriendInviteListUILayer::UpdateUI},
                               {NOTIFY_FRIEND_REDPOINT, &FriendInviteListUILayer::AskWhoIsOnline},
                               {NOTIFY_ON_QUESTION, &FriendInviteListUILayer::ShowWhyEmpty}}}) {}

void FriendInviteListUILayer::Start() {
    const bool isZank = LoginInfoManager::GetInstance().getLoginType() == LoginType::Zank;
    engine::setText(FindChildNode("Btn_InviteZankLRV/TextForButton"),
                    textOf(isZank ? "INVITE_Zank_FIREND" : "INVITE_LRV_FIREND"));
    // He may have come to the table at once, when nobody had asked yet.
    if (friends().GetRelationData().empty())
        RankListManager::GetInstance().refreshRankFromIndex(0, RANK_FRIENDS_WEALTH, 100);
    // Asked for only while the list is empty, so opening this again with friends at hand costs no
    // request.
    if (friends().m_gameFriends.empty()) friends().ReqGetGameFriend();
    AskWhoIsOnline();
    // Draws what is held now, without waiting for the answers to the requests above.
    UpdateUI();
}

void FriendInviteListUILayer::AskWhoIsOnline() {
    PlayerModel::GetInstance().ReqOnlineListInfo(friends().GetAllFriend(), true);
}

void FriendInviteListUILayer::UpdateUI() {
    const auto uins = friends().GetSortedFriendList(friends().GetAllFriend());
    ShowMatchRanks();
    engine::setText(m_txtOnline, std::to_string(friends().GetAllOnlineFriendNum()));
    engine::setText(m_txtTotal, "/" + std::to_string(uins.size()));
    // Must come before the loop: m_rows[i] is unchecked and needs a row for each uin.
    EnsureGridCount(m_listView, m_rows, int(uins.size()));
    for (std::size_t i = 0; i < uins.size(); ++i) m_rows[i]->SetData(uins[i]);
    ShowWhyEmpty();
}

// Judges emptiness by m_rows, so UpdateUI calls it after the rows have been fitted. The list
// counts as known when both sources are, and as asked for when either is: if one has arrived and
// the other is on its way, that gives isKnown false and isAsked true.
void FriendInviteListUILayer::ShowWhyEmpty() {
    const ListNews relations = friends().GetRelationNews(), others = friends().GetGameFriendNews();
    showWhyEmpty(
        m_nobody, m_rows.empty(),
        {.isKnown = relations.isKnown && others.isKnown, .isAsked = relations.isAsked || others.isAsked},
        textOf("FriendNobodyToInvite"));
}

// My own, and those beside it: "少尉,中尉,上尉"
void FriendInviteListUILayer::ShowMatchRanks() {
    const MatchModel& match = MatchModel::GetInstance();
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    engine::show(m_matchRanks, MatchModel::IsMatchMode());
    engine::show(FindChildNode("TextTeamTip"), !MatchModel::IsMatchMode());
    // My own record may not be there yet; the tip then keeps the text it had.
    if (!me || !MatchModel::IsMatchMode()) return;
    const int mine = me->stMatchInfo.astMatchInfoData[0].iMatchCurrRank;
    std::string names;
    // Clamped at both ends: with a highest rank of 20, rank 5 names 4, 5 and 6, rank 0 names 0 and
    // 1, and rank 20 names 19 and 20. The width of one matches what the rows accept in
    // canPlayWith.
    for (int rank = std::max(mine - 1, 0); rank <= std::min(mine + 1, match.GetMatchMaxRankID()); ++rank)
        names += (names.empty() ? "" : ",") + match.GetMatchCfgNameByID(rank);
    engine::setText(engine::find(m_matchRanks, "TextMatchRankTip"), names);
}

void FriendInviteListUILayer::OnBtnInviteZankLRVClick() {
    const LoginType service = LoginInfoManager::GetInstance().getLoginType();
    // A login of neither kind sends nothing.
    if (service == LoginType::Zank) friends().SendPVPInviteToZank();
    if (service == LoginType::Lurvi) friends().SendPVPInviteToLRV();
}

}  // namespace game
