// The player's bag, as the store shows it: a card for each thing, with what a press does to it.
//
//     ShowGoods(bagGoods());
//     .notices = {{NOTIFY_ON_LIRRAMSG_FITONITEM, tellOfWearing}, {NOTIFY_ON_SELL_ITEM, tellOfSale}}
#pragma once

#include <vector>

#include "game/notices/Items.h"
#include "game/screens/common/GoodsCell.h"

namespace game {

std::vector<GoodsView> bagGoods();

// The player reads what has come of it, and a new list is on its way.
void tellOfWearing(const Wearing& wearing);
void tellOfSale();

}  // namespace game
