// The player's bag, as the store shows it: a card for each thing, with what a press does to it.
//
//     ShowGoods(bagGoods());
#pragma once

#include <vector>

#include "game/screens/common/GoodsCell.h"

namespace game {

std::vector<GoodsView> bagGoods();

}  // namespace game
