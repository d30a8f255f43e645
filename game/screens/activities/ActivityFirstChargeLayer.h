// The present for the first purchase of diamonds, and the way to it.
#pragma once

#include "game/screens/activities/ActivityPage.h"
#include "game/screens/activities/ActivityPresent.h"

namespace game {

class ActivityFirstChargeLayer : public ActivityPage {
public:
    ActivityFirstChargeLayer();
    void InitView() override;

private:
    ActivityPresent m_present;
};

}  // namespace game
