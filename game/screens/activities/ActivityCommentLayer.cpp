/*
 * Shows a present whose single button does one of two things. While the state's reached is 0 a
 * press sends a report and closes the centre; after that a press claims the present and leaves the
 * centre open.
 */
#include "game/screens/activities/ActivityCommentLayer.h"

#include "game/shell/screens/ways/Activities.h"

namespace game {

ActivityCommentLayer::ActivityCommentLayer()
    : ActivityPage(UI_TYPE_ACTIVITY_COMMENT, {.layout = "UI/ActivityUI/ActivityCommentLayer.csb",
                                              .widgets = {{"BtnGet", &ActivityCommentLayer::OnBtnGet}}}) {}

void ActivityCommentLayer::InitView() {
    m_present.Show(NeedChildNode("Sp_bg"), ACTIVITY_COMMENT);
    const ActivityState& state = activities().GetState(ACTIVITY_COMMENT);
    // The two flags leave exactly one caption showing: the second when taken, otherwise the third
    // if reached is 1 and the first if not.
    const bool isTaken = state.timesTaken(0) > 0, hasGone = state.reached == 1;
    engine::setEnabled(FindChildNode("BtnGet"), !isTaken);
    engine::show(FindChildNode("TextForButton1"), !isTaken && !hasGone);
    engine::show(FindChildNode("TextForButton2"), isTaken);
    engine::show(FindChildNode("TextForButton3"), !isTaken && hasGone);
}

void ActivityCommentLayer::OnBtnGet() {
    if (activities().GetState(ACTIVITY_COMMENT).reached != 0)
        return activities().QueryActivity(ACTIVITY_COMMENT, ACTIVITY_CLAIM);
    activities().QueryActivity(ACTIVITY_COMMENT, ACTIVITY_REPORT, 1);
    closeCentre();
}

}  // namespace game
