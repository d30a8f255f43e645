#include "game/screens/rooms/PlayerBar.h"

#include "engine/ui/Ui.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Notices.h"
#include "game/screens/common/VipLevelNode.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/Ways.h"
#include "game/shell/widgets/Head.h"
#include "game/shell/widgets/Plan.h"

namespace game {

PlayerBar::PlayerBar(engine::Node& bar) {
    const std::uint32_t me = PlayerModel::GetInstance().GetMyUin();
    const Plan plan{.widgets = {{"pic_PlayerHead", &m_imgHead},
                                {"txt_PlayerName", &m_txtName},
                                {"txt_PlayerLvl", &m_txtLevel},
                                {"txt_Gold", &m_txtGold},
                                {"txt_Diamond", &m_txtDiamond},
                                {"txt_ticket", &m_txtTicket},
                                {"Button_HeadBorder", opens(ways::PlayerInfo, me)},
                                {"BtnGold", opens(ways::Recharge, RECHARGE_TAB_COIN)},
                                {"BtnDiamond", opens(ways::Recharge, RECHARGE_TAB_DIAMOND)},
                                {"BtnTicket", opens(ways::Recharge, RECHARGE_TAB_COUPON)}},
                    .notices = {{NOTIFY_ON_COIN_CHANGE, &PlayerBar::Show},
                                {NOTIFY_ON_BUY_COIN, &PlayerBar::Show},
                                {NOTIFY_GET_PLAYER_INFO, &PlayerBar::Show}}};
    bind(*this, bar, plan);
    observe(*this, plan);
    m_vip = VipLevelNode::create(bar.find("Button_HeadBorder"), {10, 10}, me, false);
    Show();
}

void PlayerBar::Show() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    if (!me) return;
    showHead(m_imgHead, me->strFacePath);
    engine::setText(m_txtName, playerName(me->strDisplayNick, me->dwUin));
    engine::setText(m_txtLevel, "LV " + std::to_string(me->iLevel));
    engine::setText(m_txtGold, UIManager::FormatMoneyText(me->llCoin));
    engine::setText(m_txtDiamond, UIManager::FormatMoneyText(me->iDiamond));
    engine::setText(m_txtTicket, UIManager::FormatMoneyText(me->iCoupon));
    m_vip->InitView();
}

}  // namespace game
