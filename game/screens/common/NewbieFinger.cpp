/*
 * Loads the hand, alone or on a slip with a text, and keeps its animation looping. The first
 * function leaves the node to its caller; the second adds it to the parent itself, or does nothing
 * without the slip's layout.
 */
#include "game/screens/common/NewbieFinger.h"

#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"

namespace game {
namespace {

constexpr const char* kFinger = "UI/NewbieGuideUI/effect_Finger.csb";
constexpr int kAbove = 100;

}  // namespace

engine::Own<engine::Node> createNewbieFinger() {
    auto finger = engine::loadLayout(kFinger);
    engine::play(finger.get(), kFinger, "loop", true);
    return finger;
}

void AddNewbieFingerTips(engine::Node& parent, engine::Vec2 place, std::string_view text, int tag) {
    const auto tips = engine::loadLayout("UI/NewbieGuideUI/FingerTips.csb");
    if (!tips) return;
    engine::setText(tips->find("TextContext"), text);
    engine::play(tips->find("Finger"), kFinger, "loop", true);
    tips->setPosition(place);
    parent.add(tips, kAbove, tag);
}

}  // namespace game
