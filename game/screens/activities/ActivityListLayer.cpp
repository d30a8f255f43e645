/*
 * Shows an activity's ladder, one row for each rung. Start sets what depends only on the kind and
 * then calls InitView, which builds the ladder anew each time and so can be repeated whenever the
 * state changes.
 */
#include "game/screens/activities/ActivityListLayer.h"

#include "game/log/Log.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/widgets/Grid.h"

namespace game {

ActivityListLayer::ActivityListLayer(int kind)
    : ActivityPage(UI_TYPE_ACTIVITY_TASK,
                   {.layout = "UI/ActivityUI/ActivityList.csb", .widgets = {{"ListView", &m_list}}}),
      m_kind(kind) {}

// What members get needs no words, and a feast has a picture in their place.
void ActivityListLayer::Start() {
    const bool isFeast = m_kind == ACTIVITY_FESTIVAL_TASKS;
    engine::show(FindChildNode("PanelActDesc/ImageBG"), isFeast);
    engine::show(FindChildNode("PanelContainer"), !isFeast);
    // This has to come before InitView, which puts the rows in.
    if (m_kind == ACTIVITY_VIP_LEVEL) m_list->removeItems();
    InitView();
}

void ActivityListLayer::InitView() {
    const ActivityLadder ladder = ladderOf(m_kind);
    EnsureGridCount(m_list, m_rows, int(ladder.rungs.size()));
    for (std::size_t i = 0; i < m_rows.size(); ++i) m_rows[i]->SetData(m_kind, ladder.rungs[i]);
    // The VIP page ends here, so its time, description and progress are never written.
    if (m_kind == ACTIVITY_VIP_LEVEL) return m_list->jumpToTop();

    engine::setText(FindChildNode("TextActTime"), ladder.time);
    engine::setText(FindChildNode("TextActDesc"), ladder.description);
    engine::setText(FindChildNode("TextState"), ladder.reachedName);
    engine::setText(FindChildNode("TextState_0"), ladder.reached);
    // Of the remaining kinds only the key exchange goes back to the top on each InitView.
    if (m_kind != ACTIVITY_KEY_EXCHANGE) return;
    note("ActivityKeyExchangeLayer::initView  keyNum=" +
         std::to_string(ActivityModel::GetInstance().GetState(m_kind).reached));
    m_list->jumpToTop();
}

}  // namespace game
