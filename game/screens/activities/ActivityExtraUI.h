// An activity that is only a picture. It is fetched when there is none yet.
#pragma once

#include "game/screens/activities/ActivityPage.h"

namespace game {

class ActivityExtraUI : public ActivityPage {
public:
    explicit ActivityExtraUI(int kind);

    void InitView() override;

private:
    bool ShowImage();  // false: there is none

    const int m_number;
};

}  // namespace game
