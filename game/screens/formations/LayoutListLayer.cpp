#include "game/screens/formations/LayoutListLayer.h"

#include "game/notices/Formations.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/text/StringParser.h"

namespace game {

LayoutListLayer::LayoutListLayer(Manner manner, Plan plan)
    : UIBaseLayer(std::move(manner), [&] {
          plan.widgets.push_back({"ListView_Layout", &m_listView});
          plan.notices.push_back({NOTIFY_ON_LAYOUT_FUNCTION, &LayoutListLayer::OnLayoutFunction});
          return std::move(plan);
      }()) {}

void LayoutListLayer::Start() {
    m_listView->setSwallow(false);  // the screen hears the taps
    LayoutModel::GetInstance().ReqLayoutInfo();
}

void LayoutListLayer::OnLayoutFunction() {
    LayoutModel& model = LayoutModel::GetInstance();
    const LayoutModel::Reply& reply = *model.GetResLayoutData();
    const bool agreed = reply.iRet == 0;
    switch (reply.nCmdID) {
        case LayoutModel::Fetch:
            if (agreed) LoadIfNew();
            return;
        case LayoutModel::Save:
            if (!std::exchange(model.savedFromEditor, false)) return;
            OnSaved(agreed);
            TipsLayer::showTips(textOf(agreed ? "successsavelayout" : "failsavelayout"));
    }
}

void LayoutListLayer::LoadIfNew() {
    const auto& formations = LayoutModel::GetInstance().GetLayouts();
    if (m_listView->count() > 0 && m_formations == formations) return;
    m_formations = formations;
    loadFormations();
}

}  // namespace game
