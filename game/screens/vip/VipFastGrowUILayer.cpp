/*
 * Shows two fixed gifts side by side, both marked as double, with one button that closes the
 * window. Nothing is asked of the servers.
 */
#include "game/screens/vip/VipFastGrowUILayer.h"

#include "game/models/items/ItemInfoCfg.h"
#include "game/shell/screens/ways/Vip.h"

namespace game {

VipFastGrowUILayer::VipFastGrowUILayer()
    : UIBaseLayer({.type = UI_TYPE_VIP_FAST_GROW, .popUp = true},
                  {.layout = "UI/VipUI/VipFastGrowLayer.csb",
                   .widgets = {{"Button_ok", &VipFastGrowUILayer::Hide}}}) {}

void VipFastGrowUILayer::Start() {
    constexpr ItemCount kGifts[] = {{kVipGrowthItem, 100}, {kCouponItem, 100}};
    constexpr float kStep = 120;
    // Starting half a step to the left centres the pair: -60, then 60. A third gift would need
    // another start.
    float x = -kStep / 2;
    for (const ItemCount& gift : kGifts) {
        ItemView view = viewOf(gift, true);
        view.isDouble = true;
        const auto cell = engine::make<ItemGrid>();
        cell->SetData(view);
        cell->setPosition({x, -50});
        NeedChildNode("Node_item").add(cell);
        x += kStep;
    }
}

}  // namespace game
