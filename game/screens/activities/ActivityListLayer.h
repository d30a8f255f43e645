// The page of an activity that has several prizes: for days, levels or money, for keys, or for tasks. ActivityLadder.h tells
// them apart.
#pragma once

#include "engine/ui/ListView.h"
#include "game/screens/activities/ActivityListGrid.h"
#include "game/screens/activities/ActivityPage.h"

namespace game {

class ActivityListLayer : public ActivityPage {
public:
    explicit ActivityListLayer(int kind);
    void InitView() override;

private:
    void Start() override;

    const int m_kind;
    engine::ListView* m_list = nullptr;
    std::vector<engine::Own<ActivityListGrid>> m_rows;
};

}  // namespace game
