/*
 * Shows up to two things of the month card's present and its dates, all filled in by Start.
 * InitView isn't overridden, so calling it changes nothing here. The button opens the store at its
 * items and closes the centre.
 */
#include "game/screens/activities/ActivityMonthCardLayer.h"

#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/Grid.h"

namespace game {

ActivityMonthCardLayer::ActivityMonthCardLayer()
    : ActivityPage(UI_TYPE_ACTIVITY_MONTH_CARD,
                   {.layout = "UI/ActivityUI/ActivityMonthCardLayer.csb",
                    .widgets = {{"BtnGoTo", &ActivityMonthCardLayer::OnBtnGo}}}) {}

void ActivityMonthCardLayer::Start() {
    constexpr std::size_t kMost = 2;  // for which there is a place
    constexpr float kStep = 85, kScale = 0.64f;
    auto items = activities().GetPresent(ACTIVITY_MONTH_CARD);
    // The minimum keeps resize from adding empty items: five are cut to two, but one stays one.
    items.resize(std::min(items.size(), kMost));
    EnsureGridCount(FindChildNode("Node_1"), m_cells, int(items.size()));
    for (std::size_t i = 0; i < items.size(); ++i) {
        m_cells[i]->SetData(viewOf(items[i]));
        m_cells[i]->setScale(kScale);
        // The two cells stand at -1 and 84 from Node_1.
        m_cells[i]->setPosition({kStep * float(i) - 1, 0});
    }
    engine::setText(FindChildNode("TextTime"),
                    activityDates(activities().GetActivityCfg(ACTIVITY_MONTH_CARD)));
}

void ActivityMonthCardLayer::OnBtnGo() {
    openScreen(ways::Store, STORE_TAB_ITEM);
    closeCentre();
}

}  // namespace game
