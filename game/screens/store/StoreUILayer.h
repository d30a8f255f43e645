// The store: goods for coupons, head frames and things for coins and diamonds, and the player's bag. Each is a tab with
// cards of its own:
//
//     openScreen(ways::Store, STORE_TAB_HEAD_FRAME);
//     openScreen(ways::Store, STORE_TAB_BAG);
//
// CouponMarket.h and Bag.h (game/screens/bag) know theirs; PropertyDetailLayer.h sells what is for coins or diamonds.
#pragma once

#include <optional>

#include "game/notices/Items.h"
#include "game/screens/common/GoodsList.h"
#include "game/screens/common/Purses.h"
#include "game/screens/store/CouponMarket.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class StoreUILayer : public UIBaseLayer {
public:
    explicit StoreUILayer(StoreTab tab);

private:
    void Start() override;

    // --- The tab
    StoreTab tab() const { return StoreTab(m_tabs.open()); }
    void RefreshTab();
    void Clear();
    void ReqData();  // what only the servers know; the answer is shown when it comes
    void ShowGoods(const std::vector<GoodsView>& goods);
    void RefreshCouponMarket();
    void RefreshMarket();
    void RefreshMyBag();

    // --- Waiting for it
    void StartLoading();
    void StopLoading();
    void ShowGetDataFailTip(std::int32_t code);

    // --- What the servers tell
    void OnFetchMyItem();
    void OnDQMarket(const CouponMarketAnswer& answer);
    void OnBuyCard();
    void OnQuestion();

    const StoreTab m_firstTab;
    km::TabCheckBoxGroup m_tabs{[this](int) { RefreshTab(); }};
    std::optional<CouponMarket> m_market;
    bool m_bDQMarketReady = false;  // its goods are known
    GoodsList m_goods;
    std::optional<Purses> m_purses;
    engine::Node *m_loading = nullptr, *m_txtFail = nullptr, *m_nothing = nullptr, *m_keeper = nullptr;
};

}  // namespace game
