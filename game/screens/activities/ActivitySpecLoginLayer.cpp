#include "game/screens/activities/ActivitySpecLoginLayer.h"

#include "game/shell/widgets/Grid.h"

namespace game {

ActivitySpecLoginLayer::ActivitySpecLoginLayer()
    : ActivityPage(UI_TYPE_ACTIVITY_SPEC_LOGIN,
                   {.layout = "UI/ActivityUI/ActivitySpecLoginLayer.csb",
                    .widgets = {{"BtnGet",
                                 [] { activities().QueryActivity(ACTIVITY_SPEC_LOGIN, ACTIVITY_CLAIM); }}}}) {
}

// One thing stands in the middle, two beside it, and there is no room for more than three.
void ActivitySpecLoginLayer::InitView() {
    constexpr std::size_t kMost = 3;
    constexpr float kTwoShift = 52;
    const auto& packages = activities().GetActivityCfg(ACTIVITY_SPEC_LOGIN).packages;
    auto items = activities().GetPackage(packages.empty() ? 0 : packages.front());
    items.resize(std::min(items.size(), kMost));
    EnsureGridCount(FindChildNode("Sp_bg"), m_cells, int(items.size()));
    for (std::size_t i = 0; i < items.size(); ++i) {
        const std::size_t place = items.size() == 1 ? 1 : i;
        const engine::Vec2 shift{items.size() == 2 ? kTwoShift : 0, 0};
        m_cells[i]->SetData(viewOf(items[i]));
        m_cells[i]->setPosition(FindChildNode("Node_" + std::to_string(place))->position() + shift);
    }

    const bool isTaken = activities().GetState(ACTIVITY_SPEC_LOGIN).timesTaken(0) > 0;
    engine::setEnabled(FindChildNode("BtnGet"), !isTaken);
    engine::show(FindChildNode("TextForButton1"), !isTaken);
    engine::show(FindChildNode("TextForButton2"), isTaken);
}

}  // namespace game
