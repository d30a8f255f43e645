// What the month card brings, and the way to where it is sold.
#pragma once

#include "game/screens/activities/ActivityPage.h"
#include "game/screens/common/ItemGrid.h"

namespace game {

class ActivityMonthCardLayer : public ActivityPage {
public:
    ActivityMonthCardLayer();

private:
    void Start() override;
    void OnBtnGo();

    std::vector<engine::Own<ItemGrid>> m_cells;
};

}  // namespace game
