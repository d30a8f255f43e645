// Offers for coins and diamonds, as the store shows them: a card for each. A press opens what more there is to know of it.
//
//     ShowGoods(shelf(MyPropertyStoreManager::GetInstance().GetMarketHeadCfg()));
#pragma once

#include <vector>

#include "game/models/items/MarketCfg.h"
#include "game/screens/common/GoodsCell.h"

namespace game {

std::vector<GoodsView> shelf(const std::vector<TMarketCfg>& offers);

// The card of what he has for ever: he can't buy it again.
GoodsView ownedForever(GoodsView goods);

}  // namespace game
