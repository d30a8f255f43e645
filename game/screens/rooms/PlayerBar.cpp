/*
 * Fills the player's bar and keeps it current. The constructor binds the widgets, listens for a
 * changed purse or profile, and draws once. Each of those notices runs Show again, which reads the
 * player's record afresh.
 */
#include "game/screens/rooms/PlayerBar.h"

#include "engine/ui/Ui.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Players.h"
#include "game/screens/common/VipLevelNode.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/widgets/Head.h"
#include "game/shell/widgets/Plan.h"

namespace game {

PlayerBar::PlayerBar(engine::Node& bar) : m_purses(bar) {
    const std::uint32_t me = PlayerModel::GetInstance().GetMyUin();
    const Plan plan{
        .widgets = {{"pic_PlayerHead", &m_imgHead},
                    {"txt_PlayerName", &m_txtName},
                    {"txt_PlayerLvl", &m_txtLevel},
                    {"Button_HeadBorder", opens(ways::PlayerInfo, me)}},
        .notices = {{NOTIFY_ON_COIN_CHANGE, &PlayerBar::Show}, {NOTIFY_GET_PLAYER_INFO, &PlayerBar::Show}}};
    bind(*this, bar, plan);
    observe(*this, plan);
    m_vip = VipLevelNode::create(&need(bar, "Button_HeadBorder"), {10, 10}, me, false);
    m_vip->setScale(0.8f);  // no wider than the head
    // Show uses m_vip as soon as the profile is known, so the node has to be made first.
    Show();
}

void PlayerBar::Show() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    // Until the profile comes the bar keeps what it has; NOTIFY_GET_PLAYER_INFO brings the next
    // try.
    if (!me) return;
    showHead(m_imgHead, me->strFacePath);
    engine::setText(m_txtName, playerName(me->strDisplayNick, me->dwUin));
    engine::setText(m_txtLevel, "LV " + std::to_string(me->iLevel));
    m_vip->InitView();
}

}  // namespace game
