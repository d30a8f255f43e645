// What the player reads before a purchase. The words come with the configuration (LanguageCfg.h), by the number of the
// answer; marks in them stand for the diamond, the price and whatever else is known of it. Without words it is empty.
//
//     NeedChildNode("Node_text").add(hintText(DIAMONDCONFIRM, info));
#pragma once

#include "game/models/items/PopUpInfo.h"
#include "game/screens/store/older/MixedText.h"

namespace game {

engine::Own<MixedText> hintText(PopUpType type, const PopUpInfo& info);

}  // namespace game
