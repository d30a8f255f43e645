/*
 * Binds the amounts and buttons on a bar of the screen, and rewrites all three amounts whenever
 * one of the observed notices comes. The buttons each open the recharge screen at the tab of their
 * own currency.
 */
#include "game/screens/common/Purses.h"

#include "engine/ui/Ui.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Items.h"
#include "game/notices/Players.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/Plan.h"

namespace game {

Purses::Purses(engine::Node& bar) {
    const Plan plan{
        .widgets = {{"Coin/Amount", &m_txtCoin},
                    {"Diamond/Amount", &m_txtDiamond},
                    {"Coupon/Amount", &m_txtCoupon},
                    {"Coin/Button_more", opens(ways::Recharge, RECHARGE_TAB_COIN)},
                    {"Diamond/Button_more", opens(ways::Recharge, RECHARGE_TAB_DIAMOND)},
                    {"Coupon/Button_more", opens(ways::Recharge, RECHARGE_TAB_COUPON)}},
        .notices = {{NOTIFY_ON_COIN_CHANGE, &Purses::Refresh}, {NOTIFY_ON_BUY_COIN, &Purses::Refresh},
                    {NOTIFY_GET_PLAYER_INFO, &Purses::Refresh}}};
    bind(*this, bar, plan);
    observe(*this, plan);
    // The notices only tell of later events, so the first amounts are written here.
    Refresh();
}

void Purses::Refresh() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    // Until my own info is there the texts stay as they are; NOTIFY_GET_PLAYER_INFO brings another
    // try.
    if (!me) return;
    engine::setText(m_txtCoin, UIManager::FormatMoneyText(me->llCoin));
    engine::setText(m_txtDiamond, UIManager::FormatMoneyText(me->iDiamond));
    engine::setText(m_txtCoupon, UIManager::FormatMoneyText(me->iCoupon));
}

}  // namespace game
