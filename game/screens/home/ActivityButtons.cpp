/*
 * Shows or hides the two activity buttons of the home screen and starts or stops their glow. The
 * feature switch governs both; the VIP one also needs a VIP player and a running VIP activity.
 * Nothing is remembered here: whether a button glows already is read from its red icon, so the
 * function may be called as often as something changes.
 */
#include "game/screens/home/ActivityButtons.h"

#include <algorithm>

#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"

namespace game {
namespace {

// False also while nothing is known of the player.
bool isVip() {
    constexpr int kNoLevel = 100;  // and above
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    return me && me->iVipLevel > 0 && me->iVipLevel < kNoLevel;
}

// All that lies on a button but its name glows, and the button moves.
void glow(engine::Node* place, const char* file, bool on) {
    if (!place || place->children().empty()) return;
    engine::Node* button = place->children().front().get();
    const engine::Node* news = button->findIfAny("ImageRedIcon");
    // Without this, every call would start the running animation from its beginning.
    if (news && news->visible() == on) return;
    for (const auto& light : button->children())
        if (!engine::cast<engine::Text>(light.get())) light->setVisible(on);
    place->stopActions();
    // The stopped animation may have left the button tilted.
    button->setRotation(0);
    if (on) engine::play(place, file, "loop", true);
}

}  // namespace

void showActivityButtons(engine::Node& home) {
    const ActivityModel& activities = ActivityModel::GetInstance();
    const bool isOn = FeatureSwitches::GetInstance().m_bVipOn;
    const bool vipActivityRuns =
        std::ranges::any_of(std::array{ACTIVITY_VIP_GROW, ACTIVITY_VIP_LEVEL, ACTIVITY_KEY_EXCHANGE},
                            [&activities](int kind) { return activities.GetActOpenState(kind); });
    engine::Node *all = home.find("Node_Activity"), *vip = home.find("Node_ActivityVip");
    engine::show(all, isOn);
    engine::show(vip, isOn && isVip() && vipActivityRuns);
    glow(all, "EffectCsb/BtnActivity.csb", activities.IsNormalActRedPoint());
    glow(vip, "EffectCsb/BtnActivityVip.csb", activities.IsVipActRedPoint());
}

}  // namespace game
