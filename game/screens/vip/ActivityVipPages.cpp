/*
 * Puts the gifts into the two places of the layout, each in a cell marked as double. The button
 * closes the whole activity centre, not just the page inside it.
 */
#include "game/screens/vip/ActivityVipPages.h"

#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Activities.h"

namespace game {

ActivityVipGrowLayer::ActivityVipGrowLayer(std::vector<ItemCount> gifts)
    : UIBaseLayer({.type = UI_TYPE_ACTIVITY_VIP_GROW, .showMask = false, .blockAllTouch = false},
                  {.layout = "UI/ActivityUI/ActivityVipGrowLayer.csb",
                   .widgets = {{"Button_1", [] { UIManager::GetInstance().Close(UI_TYPE_ACTIVITY); }}}}),
      m_gifts(std::move(gifts)) {}

void ActivityVipGrowLayer::Start() {
    auto gift = m_gifts.begin();
    for (const char* place : {"Node_1", "Node_2"}) {
        // With one gift the second place stays empty; a third would not be shown.
        if (gift == m_gifts.end()) return;
        const auto cell = engine::make<ItemGrid>();
        ItemView view = viewOf(*gift++);
        view.isDouble = true;
        cell->SetData(view);
        cell->HideName();
        NeedChildNode(place).add(cell);
    }
}

}  // namespace game
