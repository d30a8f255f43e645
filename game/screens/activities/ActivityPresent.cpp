/*
 * Lays out an activity's present on a page, reading it anew at each call and keeping the cells in
 * between.
 */
#include "game/screens/activities/ActivityPresent.h"

#include "engine/ui/Ui.h"
#include "game/models/activities/ActivityModel.h"
#include "game/shell/widgets/Grid.h"
#include "game/shell/widgets/Plan.h"

namespace game {

// One thing stands in the middle, two beside it.
void ActivityPresent::Show(engine::Node& page, int kind, std::int32_t without) {
    constexpr std::size_t kMost = 3;
    constexpr float kTwoShift = 52;
    auto items = ActivityModel::GetInstance().GetPresent(kind);
    // Left out before the cut to three, so the unwanted item doesn't take up a place.
    std::erase_if(items, [without](const ItemCount& item) { return item.id == without; });
    items.resize(std::min(items.size(), kMost));
    EnsureGridCount(&page, m_cells, int(items.size()));
    for (std::size_t i = 0; i < items.size(); ++i) {
        // One thing goes to Node_1. Two go to Node_0 and Node_1, both moved 52 to the right, and
        // three take the nodes as they are.
        const std::size_t place = items.size() == 1 ? 1 : i;
        const engine::Vec2 shift{items.size() == 2 ? kTwoShift : 0, 0};
        m_cells[i]->SetData(viewOf(items[i]));
        m_cells[i]->setPosition(need(page, "Node_" + std::to_string(place)).position() + shift);
    }
}

}  // namespace game
