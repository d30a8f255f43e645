// The present for who goes to write a comment on the game. He says so first, and takes it when he is back.
#pragma once

#include "game/screens/activities/ActivityPage.h"
#include "game/screens/activities/ActivityPresent.h"

namespace game {

class ActivityCommentLayer : public ActivityPage {
public:
    ActivityCommentLayer();
    void InitView() override;

private:
    void OnBtnGet();

    ActivityPresent m_present;
};

}  // namespace game
