/*
 * Shows one friend as a row and sends him an invitation. SetData says who stands in the row, and
 * InitView draws him from the player model, again whenever a notice calls for it. A tap on the
 * button clears his former answer in the model's record, sends the call and starts a pause of five
 * seconds. That pause lives in the ticker under a key, where ShowState looks it up to choose the
 * button's state and the words.
 */
#include "game/screens/friends/FriendInviteListViewItem.h"

#include "engine/loop/Ticker.h"
#include "engine/ui/Ui.h"
#include "game/models/MatchModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/notices/Friends.h"
#include "game/notices/Players.h"
#include "game/screens/friends/FriendState.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/widgets/Plan.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

// Names the pause in the ticker. Starting, cancelling and looking it up must use the same key.
constexpr const char* kPause = "UpdateCanInvite";

int matchRankOf(const PlayerOnlineInfo* player) {
    return player ? player->stMatchInfo.astMatchInfoData[0].iMatchCurrRank : 0;
}
// The friend's rank after CheckMatchRankHonor, used both for what the row displays and for who may
// be called.
int wornRankOf(const PlayerOnlineInfo& player) {
    return RankListManager::GetInstance().CheckMatchRankHonor(matchRankOf(&player), player.dwUin);
}

// In a match only players of nearly the same rank meet.
bool canPlayWith(const PlayerOnlineInfo& player) {
    return !MatchModel::IsMatchMode() ||
           std::abs(wornRankOf(player) - matchRankOf(PlayerModel::GetInstance().GetMyInfo())) <= 1;
}

}  // namespace

FriendInviteListViewItem::FriendInviteListViewItem() {
    build(*this, {.layout = "UI/FriendInviteUI/FriendInviteListItem.csb",
                  .widgets = {{"Btn_bg", [this] { openScreen(ways::PlayerInfo, m_uin); }},
                              {"Img_Head", &m_player.head},
                              {"Txt_Name", &m_player.name},
                              {"Txt_Junxian", &m_player.rank},
                              {"Txt_State", &m_txtState},
                              {"Txt_MatchRank", &m_txtMatchRank},
                              {"ImageMatchRank", &m_imgMatchRank},
                              {"Btn_Invite", &m_btnInvite, &FriendInviteListViewItem::OnBtnInviteClick}},
                  .notices = {{NOTIFY_FRIEND_INVITE_LISTVIEW_UPDATE, &FriendInviteListViewItem::InitView},
                              {NOTIFY_GETRANKHEADURL_SUCCESS, [this](const HeadPicture& head) {
                                   // The notice reaches this row for other players' pictures too,
                                   // so those are passed over.
                                   if (head.uin == m_uin) InitView();
                               }}}});
}

void FriendInviteListViewItem::SetData(std::uint32_t uin) {
    // For the same player the pause and the reading time run on, so a refresh of the list doesn't
    // free the button early. For another one the pause is cancelled, as it belonged to his
    // predecessor.
    if (std::exchange(m_uin, uin) != uin) {
        engine::ticker().cancel(this, kPause);
        m_reading.begin();
    }
    InitView();
}

void FriendInviteListViewItem::InitView() {
    // Cleared before the lookup, because a player who isn't known yet ends the method early and
    // the row would still show the previous one's state.
    show(m_btnInvite, false);
    engine::setText(m_txtState, "");
    const PlayerOnlineInfo* player = m_player.Show(m_uin, PlayerCard::Stranger::Ask);
    if (!player) return;
    ShowRank(*player);
    ShowState(*player);
}

void FriendInviteListViewItem::ShowRank(const PlayerOnlineInfo& player) {
    const bool isMatch = MatchModel::IsMatchMode();
    show(m_player.rank, !isMatch);
    show(m_txtMatchRank, isMatch);
    show(m_imgMatchRank, isMatch);
    if (!isMatch) return;
    const int rank = wornRankOf(player);
    engine::setText(m_txtMatchRank, MatchModel::GetInstance().GetMatchCfgNameByID(rank));
    engine::setPicture(m_imgMatchRank, MatchModel::GetInstance().GetMatchSmallIconIndex(rank));
}

void FriendInviteListViewItem::ShowState(const PlayerOnlineInfo& player) {
    const bool isOnline = player.iOnlineState == STATE_ONLINE;
    const bool isAway = !isOnline && player.iOnlineState != STATE_PLAYING;
    const bool isAsked = engine::ticker().runs(this, kPause);
    // 0 means that he has declined; OnBtnInviteClick puts -1 here to wipe out an old refusal.
    const bool hasDeclined = player.iInviteAnswer == 0;
    setOpacity(isAway ? 150 : 255);
    show(m_btnInvite, isOnline && canPlayWith(player));
    engine::setEnabled(m_btnInvite, !isAsked);
    // The first match wins. A friend who declines two seconds after the call is shown as having
    // declined, not as waiting, though the button stays disabled until the pause ends.
    engine::setText(m_txtState, textOf(isAway        ? "FriendOffline"
                                       : !isOnline   ? "FriendInGame"
                                       : hasDeclined ? "FriendStateBeRejected"
                                       : isAsked     ? "GroupInviteCD"
                                                     : "FriendOnline"));
}

void FriendInviteListViewItem::OnShowReject() {
    // Any answer but 0, or a missing record, leaves the text as it is.
    const PlayerOnlineInfo* player = PlayerModel::GetInstance().GetPlayerInfo(m_uin);
    if (player && player->iInviteAnswer == 0) engine::setText(m_txtState, textOf("FriendInviteBeReject"));
}

void FriendInviteListViewItem::OnBtnInviteClick() {
    constexpr float kSeconds = 5;
    // Drops a tap that comes too soon after another player took this row.
    if (!m_reading.isOver()) return;
    // Done before the request, so that a refusal of an earlier call isn't taken for the answer to
    // this one. Without a record the call is still sent.
    if (PlayerOnlineInfo* player = PlayerModel::GetInstance().GetPlayerInfo(m_uin))
        player->iInviteAnswer = -1;
    FriendModel::GetInstance().ReqFriendGroupInvite(m_uin);
    engine::setEnabled(m_btnInvite, false);
    engine::setText(m_txtState, textOf("GroupInviteCD"));
    // The running entry is itself the sign that he has been asked, so no separate flag has to be
    // kept in step.
    engine::ticker().once(this, kPause, kSeconds, [this](float) { engine::setEnabled(m_btnInvite, true); });
}

}  // namespace game
