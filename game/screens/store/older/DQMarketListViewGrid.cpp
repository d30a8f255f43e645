/*
 * Fills a goods cell from an entry of the coupon market and puts a check of the bag before the
 * purchase. An entry that CouponMarket has no view of changes nothing.
 */
#include "game/screens/store/older/DQMarketListViewGrid.h"

#include "game/models/items/ItemModel.h"
#include "game/screens/store/CouponMarket.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// No more fragments fit into the bag.
bool isFull() {
    // Null when he has no fragments, which isn't full.
    const ItemInfo* fragments = ItemModel::GetInstance().GetItemInfo(kFragmentItem);
    return fragments && fragments->count == std::numeric_limits<std::int32_t>::max();
}

}  // namespace

void DQMarketListViewGrid::SetData(const ZIVODianQuanMarket::ItemState& goods) {
    auto view = CouponMarket::viewOf(goods);
    if (!view) return;
    // The check runs at each press and not when the card is filled, since the bag may change in
    // between.
    view->press = [buy = std::move(view->press)] {
        if (isFull()) return MessageBoxUILayer::ShowMessage(textOf("BuyFullTips"));
        if (buy) buy();
    };
    GoodsCell::SetData(*view);
}

}  // namespace game
