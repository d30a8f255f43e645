// A card of the coupon market that can stand in any list. One that nothing is known of stays as it was.
//
//     cell->SetData(store.GetDQMarketInfo().astItemState[0]);
#pragma once

#include "game/screens/common/GoodsCell.h"
#include "messages/community/ZIVODianQuanMarket.h"

namespace game {

class DQMarketListViewGrid : public GoodsCell {
public:
    void SetData(const ZIVODianQuanMarket::ItemState& goods);
};

}  // namespace game
