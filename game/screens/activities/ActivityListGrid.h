// One prize in the list of an activity, with the button that takes it or leads to where it can be reached.
#pragma once

#include "game/screens/activities/ActivityLadder.h"
#include "game/screens/common/ItemGrid.h"

namespace game {

class ActivityListGrid : public engine::Panel {
public:
    ActivityListGrid();
    void SetData(int kind, const ActivityRung& rung);

private:
    void ShowItems();
    void EnableGet();
    void OnBtnGet();
    void OnBtnGo();

    int m_kind = 0;
    ActivityRung m_rung;
    std::vector<engine::Own<ItemGrid>> m_cells;
};

}  // namespace game
