// What is told of items, the store and payments.
#pragma once

#include <cstdint>

#include "game/notices/Notices.h"

namespace game {

enum class Purchase;  // game/models/items/ItemModel.h

NOTICE(NOTIFY_ONFETCHMYITEMMSG)  // what the player owns has come
NOTICE(NOTIFY_ON_GET_ITEM_LIST)
NOTICE(NOTIFY_ON_BUY_COIN)
NOTICE(NOTIFY_ONBUYCOINS)
NOTICE(NOTIFY_ONBUYCARD)
NOTICE(NOTIFY_ONGOODSPAY, Purchase)
NOTICE(NOTIFY_ON_PAY_SUCCESS)
NOTICE(NOTIFY_ON_SELL_ITEM)
struct Wearing {
    std::int32_t result = 0;  // 0: done
    bool worn = false;        // or taken off
};
NOTICE(NOTIFY_ON_LIRRAMSG_FITONITEM, Wearing)
struct CouponMarketAnswer {
    std::int32_t command = 0;  // DQMarketCommand
    std::int32_t result = 0;   // 0: done
};
NOTICE(NOTIFY_ON_DQ_MARKET, CouponMarketAnswer)
NOTICE(NOTIFY_ON_LIRRAMSG_MERGEFRAGMENT)
NOTICE(NOTIFY_ON_USE_ITEM_CLEAR_NEG_SCORE)
NOTICE(NOTIFY_UPDATE_SECONDCHOOSESCNE)

}  // namespace game
