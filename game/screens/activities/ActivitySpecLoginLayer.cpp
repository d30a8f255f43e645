/*
 * Shows a present with a button that claims it. InitView draws the present and the button from the
 * model and runs again on NOTIFY_ON_QUESTION, so the page follows a claim without keeping any
 * state of its own.
 */
#include "game/screens/activities/ActivitySpecLoginLayer.h"

#include "game/notices/Questions.h"
#include "game/shell/screens/ways/Activities.h"

namespace game {

ActivitySpecLoginLayer::ActivitySpecLoginLayer()
    : ActivityPage(UI_TYPE_ACTIVITY_SPEC_LOGIN,
                   {.layout = "UI/ActivityUI/ActivitySpecLoginLayer.csb",
                    .widgets = {{"BtnGet", &ActivitySpecLoginLayer::OnBtnGet}},
                    .notices = {{NOTIFY_ON_QUESTION, &ActivitySpecLoginLayer::InitView}}}) {}

void ActivitySpecLoginLayer::InitView() {
    m_present.Show(NeedChildNode("Sp_bg"), ACTIVITY_SPEC_LOGIN);
    const bool isTaken = activities().GetState(ACTIVITY_SPEC_LOGIN).timesTaken(0) > 0;
    // Disabled while a claim is under way too, though the caption changes only once the present is
    // taken.
    engine::setEnabled(FindChildNode("BtnGet"), !isTaken && !activities().IsClaiming(ACTIVITY_SPEC_LOGIN));
    engine::show(FindChildNode("TextForButton1"), !isTaken);
    engine::show(FindChildNode("TextForButton2"), isTaken);
}

void ActivitySpecLoginLayer::OnBtnGet() {
    activities().QueryActivity(ACTIVITY_SPEC_LOGIN, ACTIVITY_CLAIM);
}

}  // namespace game
