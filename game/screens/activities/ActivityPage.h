// A page of the activity centre. It lies in the centre's panel, drawn around the panel's middle, and goes with it.
// ActivityPages.cpp says which.
#pragma once

#include "game/models/activities/ActivityModel.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Activities.h"

namespace game {

class ActivityPage : public UIBaseLayer {
public:
    ActivityPage(eUIType type, Plan plan)
        : UIBaseLayer({.type = type, .showMask = false, .blockAllTouch = false}, std::move(plan)) {}

    virtual void InitView() {}  // what the models know by now

protected:
    void Start() override { InitView(); }
    static ActivityModel& activities() { return ActivityModel::GetInstance(); }
    static void closeCentre() { UIManager::GetInstance().Close(UI_TYPE_ACTIVITY); }
};

std::string activityDates(const TActivityCfg& activity);  // "2019.05.01-2019.05.31"

}  // namespace game
