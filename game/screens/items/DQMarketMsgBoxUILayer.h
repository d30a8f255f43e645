// Asks before coupons are spent on goods of the coupon market. It stays until they are bought, or the player steps back.
#pragma once

#include "game/notices/Items.h"
#include "game/shell/screens/Items.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class DQMarketMsgBoxUILayer : public UIBaseLayer {
public:
    explicit DQMarketMsgBoxUILayer(const ItemCount& goods);

private:
    void Start() override { InitView(); }
    void InitView();
    void OnBtnBuyClick();
    void OnMarket(const CouponMarketAnswer& answer);

    const ItemCount m_goods;
    engine::Node *m_btnBuy = nullptr, *m_imgItem = nullptr;
    engine::Node *m_txtPay = nullptr, *m_txtTip = nullptr, *m_txtTip2 = nullptr;
};

}  // namespace game
