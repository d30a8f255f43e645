// The present for who comes during a feast.
#pragma once

#include "game/screens/activities/ActivityPage.h"
#include "game/screens/common/ItemGrid.h"

namespace game {

class ActivitySpecLoginLayer : public ActivityPage {
public:
    ActivitySpecLoginLayer();
    void InitView() override;

private:
    std::vector<engine::Own<ItemGrid>> m_cells;
};

}  // namespace game
