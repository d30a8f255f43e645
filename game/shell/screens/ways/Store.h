// What costs money.
#pragma once

#include "game/shell/screens/Items.h"
#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_PROPERTY_STORE, 30)
SCREEN_TYPE(UI_TYPE_MY_PROPERTY, 45)
SCREEN_TYPE(UI_TYPE_COUPON_STORE, 51)
SCREEN_TYPE(UI_TYPE_DQ_MARKET_MSG_BOX, 52)
SCREEN_TYPE(UI_TYPE_RECHARGE, 59)
SCREEN_TYPE(UI_TYPE_PROPERTY_DETAIL, 93)
SCREEN_TYPE(UI_TYPE_CONFIRM, 97)
SCREEN_TYPE(UI_TYPE_STORE, 107)

enum StoreTab { STORE_TAB_COUPON_MARKET, STORE_TAB_HEAD_FRAME, STORE_TAB_ITEM, STORE_TAB_BAG };
// Counted from 0, so RECHARGE_TAB_COUPON is 2. Both enums are unscoped and share namespace game,
// which is why their enumerators carry long prefixes.
enum RechargeTab { RECHARGE_TAB_DIAMOND, RECHARGE_TAB_COIN, RECHARGE_TAB_COUPON };

namespace ways {

// The bag is one of the store's tabs: openScreen(ways::Store, STORE_TAB_BAG) leads there.
inline constexpr Way<StoreTab> Store{"StoreUILayer"};
inline constexpr Way<ItemCount> CouponGoods{"DQMarketMsgBoxUILayer"};  // of the coupon market
inline constexpr Way<RechargeTab> Recharge{"RechargeUILayer"};

}  // namespace ways
}  // namespace game
