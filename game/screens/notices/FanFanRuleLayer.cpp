/*
 * Scales the rules panel up from nothing when the screen starts, and on a tap scales it down again
 * before the screen hides.
 */
#include "game/screens/notices/FanFanRuleLayer.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {
namespace {

// Closing waits longer than the panel takes to shrink, 0.5 against 0.3 seconds, so the screen goes
// only when nothing is left to see.
constexpr float kPop = 0.3f, kClose = 0.5f;

void grow(engine::Node* panel, float from, float to) {
    panel->stopActions();
    panel->setScale(from);
    panel->run(engine::scaleTo(kPop, to));
}

}  // namespace

FanFanRuleLayer::FanFanRuleLayer()
    : UIBaseLayer({.type = UI_TYPE_FAN_FAN_RULE, .popUp = true, .showMask = false},
                  {.layout = "UI/FanfanGameRule/FanFanGameRuleLayer.csb",
                   .widgets = {{"Sp_bgN", &m_panel}, {"Button_1", &FanFanRuleLayer::OnBtnBg}}}) {}

void FanFanRuleLayer::Start() {
    grow(m_panel, 0, 1);
}

void FanFanRuleLayer::OnBtnBg() {
    // Further taps are dropped, or each would start the shrinking again from full size.
    if (std::exchange(m_isClosing, true)) return;
    grow(m_panel, 1, 0);
    engine::ticker().once(this, "HideDelay", kClose, [this](float) { Hide(); });
}

}  // namespace game
