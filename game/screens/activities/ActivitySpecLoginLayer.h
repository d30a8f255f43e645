// The present for who comes during a feast.
#pragma once

#include "game/screens/activities/ActivityPage.h"
#include "game/screens/activities/ActivityPresent.h"

namespace game {

class ActivitySpecLoginLayer : public ActivityPage {
public:
    ActivitySpecLoginLayer();
    void InitView() override;

private:
    void OnBtnGet();

    ActivityPresent m_present;
};

}  // namespace game
