/*
 * Keeps the slots of a screen in step with the model. Start shows what is known at once and then
 * asks the server; each later LoadIfNew compares the formations with those on show, and has the
 * derived screen fill its slots only when they differ.
 */
#include "game/screens/formations/LayoutListLayer.h"

#include "game/notices/Questions.h"
#include "game/shell/screens/EmptyList.h"

namespace game {

LayoutListLayer::LayoutListLayer(Manner manner, Plan plan)
    : UIBaseLayer(std::move(manner), [&] {
          plan.widgets.push_back({"ListView_Layout", &m_listView});
          plan.widgets.push_back({"Nothing", &m_nothing});
          plan.notices.push_back({NOTIFY_ON_QUESTION, &LayoutListLayer::ShowWhyEmpty});
          return std::move(plan);
      }()) {}

void LayoutListLayer::Start() {
    m_listView->setSwallow(false);  // the screen hears the taps
    LoadIfNew();
    LayoutModel::GetInstance().ReqLayoutInfo();
    ShowWhyEmpty();
}

void LayoutListLayer::LoadIfNew() {
    if (LayoutModel::GetInstance().GetLayoutNum() == 0) return;
    auto formations = GetFormations();
    if (m_listView->count() > 0 && m_formations == formations) return;
    // Stored before the call, since ShowSlots fills the slots from m_formations.
    m_formations = std::move(formations);
    loadFormations();
    ShowWhyEmpty();
}

void LayoutListLayer::ShowWhyEmpty() {
    showWhyEmpty(m_nothing, m_listView->count() == 0, LayoutModel::GetInstance().GetListNews(), {});
}

}  // namespace game
