// What the operators have to say now. It is fetched when nobody has read it yet.
#pragma once

#include "game/screens/activities/ActivityPage.h"

namespace game {

class ActivityNoticeLayer : public ActivityPage {
public:
    ActivityNoticeLayer();
    void InitView() override;

private:
    void Start() override;
};

}  // namespace game
