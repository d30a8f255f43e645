/*
 * Asks before a thing is sold and shows what the sale brings. It always offers the full count of
 * the thing, and OK requests the sale of that same count and closes without waiting for an answer.
 */
#include "game/screens/bag/ConfirmLayer.h"

#include "game/models/items/ItemModel.h"
#include "game/screens/common/ItemGrid.h"
#include "game/shell/screens/ways/Store.h"
#include "game/text/StringParser.h"

namespace game {

ConfirmLayer::ConfirmLayer(const _PropertyInfo& thing)
    : UIBaseLayer(
          {.type = UI_TYPE_CONFIRM, .popUp = true},
          {.layout = "UI/VipUI/Confirm.csb",
           .widgets = {{"Button_ok", &ConfirmLayer::SellItem}, {"Button_Cancel", &ConfirmLayer::Hide}}}),
      m_thing(thing) {}

void ConfirmLayer::Start() {
    const TItemInfoCfg* item = ItemModel::GetItemCfg(m_thing.iItemID);
    // Without a config there is no price or picture to show, so the layout stays as it was built.
    if (!item) return;
    // Multiplied in 64 bits: 3,000,000 pieces at 1,000 each would overflow 32.
    engine::setText(FindChildNode("coinCount"),
                    std::to_string(std::int64_t{item->iSellPrice} * m_thing.iNum));
    engine::setText(FindChildNode("Text"), textOf("SellItem") + std::to_string(m_thing.iNum) +
                                               textOf("diamondUnit") + m_thing.strName + textOf("CanGet"));
    engine::setPicture(FindChildNode("Image_2"), itemPicture(item->iSellItemID));
}

void ConfirmLayer::SellItem() {
    ItemModel::GetInstance().ReqSellItem(m_thing.iItemID, m_thing.iNum);
    Hide();
}

}  // namespace game
