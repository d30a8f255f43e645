/*
 * Shows one picture page at a time and goes on to the next when the close button or the mask is
 * pressed. m_page only counts up, and the screen hides itself at the end. Whether the third page
 * is shown depends on the dates configured for ACTIVITY_SPEC_LOGIN.
 */
#include "game/screens/activities/FragmentHomeUILayer.h"

#include "clocks/Clocks.h"
#include "engine/scene/Action.h"
#include "game/models/activities/ActivityModel.h"
#include "game/shell/screens/ways/Items.h"
#include "game/text/TimeText.h"

namespace game {
namespace {

constexpr int kPages = 3;

std::string pageName(int page) {
    return "Page_" + std::to_string(page);
}

bool isFeastToday() {
    using namespace std::chrono;
    const TActivityCfg& feast = ActivityModel::GetInstance().GetActivityCfg(ACTIVITY_SPEC_LOGIN);
    const auto first = stringToDate(feast.szStartTime), last = stringToDate(feast.szEndTime);
    const std::tm now = clocks::local();
    // std::tm counts years from 1900 and months from 0, so 124 and 0 stand for January 2024.
    const year_month_day today{year(now.tm_year + 1900), month(now.tm_mon + 1), day(now.tm_mday)};
    // Both days belong to the feast. If either date can't be read, there is none.
    return first && last && *first <= today && today <= *last;
}

}  // namespace

FragmentHomeUILayer::FragmentHomeUILayer()
    : UIBaseLayer({.type = UI_TYPE_FRAGMENT_HOME, .popUp = true},
                  {.layout = "UI/FragmentHomeUI/FragmentHomeUI.csb",
                   .widgets = {{"btn_close", &FragmentHomeUILayer::TurnPage},
                               {"mask", &FragmentHomeUILayer::TurnPage}}}) {}

void FragmentHomeUILayer::TurnPage() {
    // The first press makes m_page 1, the second 2. That is the last page, so outside the feast
    // the screen closes here; during it, the third press makes 3 and closes.
    const bool isLast = ++m_page == kPages - 1;
    if (m_page == kPages || (isLast && !isFeastToday())) return Hide();
    for (int page = 0; page < kPages; ++page) engine::show(FindChildNode(pageName(page)), page == m_page);
    engine::Node& page = NeedChildNode(pageName(m_page));
    page.setScale(0.2f);
    page.run(engine::scaleTo(0.2f, 1));
}

}  // namespace game
