/*
 * Shows the waiting pictures for a mode, with a tip and the client version only on the way to the
 * login, and lets touches through to what lies below.
 */
#include "game/launch/TransitionLayer.h"

#include <limits>

#include "engine/loop/Random.h"
#include "engine/ui/Ui.h"
#include "game/config/Build.h"
#include "game/shell/widgets/Plan.h"
#include "game/text/StringParser.h"

namespace game {

TransitionLayer::TransitionLayer(BaseController& controller, int mode) : BaseLayer(controller), mode_(mode) {
    updateLayer();
    touches_->began = [](const engine::Touch&) { return true; };
    touches_->swallows = false;
    listen(touches_);
    if (mode == kToLogin) listenToKeys();
}

void TransitionLayer::updateLayer() {
    // The field is emptied along with the removal, so a mode out of range leaves neither pictures
    // nor a stale pointer.
    engine::remove(std::exchange(pictures_, nullptr));
    if (mode_ < 0 || mode_ >= kMostModes) return;
    pictures_ = build(*this, {.layout = "UI/LoginUI/TransitionLayer.csb", .timelines = {{}}});
    const bool toLogin = mode_ == kToLogin;
    engine::setText(engine::find(pictures_, "Text_tips"), toLogin ? textOf("game_waitTips0") : "");
    engine::setText(engine::find(pictures_, "Text_version"),
                    toLogin ? textOf("now_versionnub") + kClientVersion : "");
}

int TransitionLayer::RandomNumb(int count) {
    // A count of 5 passes the bounds 0 and 4; zero or less stands for the largest int instead.
    return engine::dice().between(0, (count > 0 ? count : std::numeric_limits<int>::max()) - 1);
}

}  // namespace game
