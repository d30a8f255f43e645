// The coupon market in the store: goods that the servers choose for the player each day, for VIPs. New ones come at ten
// o'clock (UTC), or earlier for coupons.
//
//     std::optional<CouponMarket> m_market;                             // a member of the store
//     m_market.emplace(NeedChildNode("NodeDQMarketTimer"));
//     ShowGoods(m_market->goods());                                     // as last answered
//     m_market->ShowDQTimer();
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Node.h"
#include "game/screens/common/GoodsCell.h"
#include "messages/community/ZIVODianQuanMarket.h"

namespace game {

class CouponMarket : public engine::Ref {
public:
    explicit CouponMarket(engine::Node& timer);

    std::vector<GoodsView> goods() const;
    // One of them; none when nothing is known of it.
    static std::optional<GoodsView> viewOf(const ZIVODianQuanMarket::ItemState& goods);
    static void Query();

    void ShowDQTimer();  // the countdown, and the button for coming before it
    void HideDQTimer();

private:
    void UpdateDQTimer();
    void OnBtnDQRefreshClick();

    engine::Node &m_timer, *m_txtTime = nullptr;
    std::int64_t m_renewal = 0;  // the next, in seconds since 1970
};

}  // namespace game
