/*
 * Shows one player in a row that can be used again for another. SetData stores the number by which
 * all the rest goes: the card, the apply button and the two screens that the row opens. The
 * notices afterwards only draw the same player again.
 */
#include "game/screens/friends/FriendAddListViewItem.h"

#include "game/notices/Friends.h"
#include "game/notices/Players.h"
#include "game/screens/friends/ApplyButton.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/widgets/Plan.h"

namespace game {

FriendAddListViewItem::FriendAddListViewItem() {
    // The handlers read m_uin when they are called, so a row that has been given another player
    // opens the right one.
    build(*this, {.layout = "UI/FriendAddUI/FriendAddListViewItem.csb",
                  .widgets = {{"Btn_ReBg", [this] { openScreen(ways::PlayerInfo, m_uin); }},
                              {"Img_ReHead", &m_player.head},
                              {"Txt_ReName", &m_player.name},
                              {"Txt_ReJunxian", &m_player.rank},
                              {"Btn_ReApplyFriend", &m_btnApply,
                               [this] { openScreen(ways::AskForFriendship, m_uin); }}},
                  .notices = {{NOTIFY_FRIEND_REDPOINT, &FriendAddListViewItem::SetBtnTxtState},
                              {NOTIFY_GET_PLAYER_INFO, &FriendAddListViewItem::InitView},
                              {NOTIFY_GETRANKHEADURL_SUCCESS, [this](const HeadPicture& head) {
                                   // The notice comes for other players' pictures too.
                                   if (head.uin == m_uin) InitView();
                               }}}});
}

void FriendAddListViewItem::SetData(std::uint32_t uin) {
    m_uin = uin;
    // Ask is passed only here, not in InitView, which itself runs when player info arrives.
    m_player.Show(uin, PlayerCard::Stranger::Ask);
    SetBtnTxtState();
}

void FriendAddListViewItem::InitView() {
    m_player.Show(m_uin);
}

void FriendAddListViewItem::SetBtnTxtState() {
    showApplyButton(m_btnApply, m_uin);
}

}  // namespace game
