#include "game/screens/formations/LayoutListLayer.h"

namespace game {

LayoutListLayer::LayoutListLayer(Manner manner, Plan plan)
    : UIBaseLayer(std::move(manner), [&] {
          plan.widgets.push_back({"ListView_Layout", &m_listView});
          return std::move(plan);
      }()) {}

void LayoutListLayer::Start() {
    m_listView->setSwallow(false);  // the screen hears the taps
    LoadIfNew();
    LayoutModel::GetInstance().ReqLayoutInfo();
}

void LayoutListLayer::LoadIfNew() {
    if (LayoutModel::GetInstance().GetLayoutNum() == 0) return;
    auto formations = GetFormations();
    if (m_listView->count() > 0 && m_formations == formations) return;
    m_formations = std::move(formations);
    loadFormations();
}

}  // namespace game
