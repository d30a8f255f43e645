/*
 * Draws a row of the friend list in one of two forms. ShowFriend and ShowApplicant both go through
 * Show, which sets the player and switches the widgets of each form, and then add what is their
 * own. Taps on the gift and on Accept count only once the reading time is over; the list restarts
 * it through ReadAnew when its players change.
 */
#include "game/screens/friends/FriendListViewItem.h"

#include "clocks/Clocks.h"
#include "engine/ui/Ui.h"
#include "game/models/friends/FriendModel.h"
#include "game/notices/Players.h"
#include "game/screens/friends/FriendState.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/widgets/Plan.h"

namespace game {

using engine::show;

FriendListViewItem::FriendListViewItem() {
    build(*this, {.layout = "UI/FriendUI/FriendItemNode.csb",
                  .widgets = {{"Btn_Bg", &FriendListViewItem::OnBtnBgClick},
                              {"img_Head", &m_player.head},
                              {"Txt_Name", &m_player.name},
                              {"Txt_Junxian", &m_player.rank},
                              {"Txt_State", &m_txtState},
                              {"Txt_ApplyMsg", &m_txtApplyMsg},
                              {"Btn_SendCoin", &m_btnSendCoin, &FriendListViewItem::OnBtnSendCoinClick},
                              {"Btn_Accept", &m_btnAccept, &FriendListViewItem::OnBtnAcceptClick}},
                  .notices = {{NOTIFY_GETRANKHEADURL_SUCCESS,
                               [this](const HeadPicture& head) { UpdateHeadView(head.uin); }}}});
    // The privileges are a panel of their own, hung into the layout once; Show fills them for each
    // player.
    need(*this, "Node_privileges").add(m_privileges);
}

void FriendListViewItem::ShowFriend(std::uint32_t uin) {
    Show(uin, true);
    // Set at each call, so redrawing the row is enough to bring the button up to date after a
    // gift.
    engine::setEnabled(m_btnSendCoin, FriendModel::GetInstance().CanSendCoin(uin));
}

void FriendListViewItem::ShowApplicant(std::uint32_t uin, std::string_view text) {
    Show(uin, false);
    engine::setText(m_txtApplyMsg, text);
}

void FriendListViewItem::Show(std::uint32_t uin, bool isFriend) {
    m_uin = uin;
    const PlayerOnlineInfo* player = m_player.Show(uin);
    // Both groups are set each time, so nothing of the other form stays visible.
    for (engine::Node* node : {m_btnSendCoin, m_player.rank, m_txtState}) show(node, isFriend);
    for (engine::Node* node : {m_btnAccept, m_txtApplyMsg}) show(node, !isFriend);
    ShowState(player);
    m_privileges->Show(player);
}

void FriendListViewItem::UpdateHeadView(std::uint32_t uin) {
    // Redraws the card alone; state, buttons and privileges don't depend on the picture.
    if (uin == m_uin) m_player.Show(m_uin);
}

void FriendListViewItem::ShowState(const PlayerOnlineInfo* player) {
    // A player not known yet gets an empty text, which also removes what stood there before.
    engine::setText(m_txtState, player ? friendState(*player, clocks::seconds()) : "");
}

// --- what the player does

void FriendListViewItem::OnBtnBgClick() {
    openScreen(ways::PlayerInfo, m_uin);
}

void FriendListViewItem::OnBtnSendCoinClick() {
    if (!m_reading.isOver()) return;
    FriendModel::GetInstance().sendCoin(m_uin);
}

void FriendListViewItem::OnBtnAcceptClick() {
    if (!m_reading.isOver()) return;
    FriendModel::GetInstance().ReqOperGameFriend(m_uin, FriendOper::Accept);
    // Asked for after the acceptance has been sent, so that the answer can include the new friend.
    FriendModel::GetInstance().ReqGetGameFriend();
}

}  // namespace game
