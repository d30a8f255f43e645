#include "game/launch/TransitionLayer.h"

#include "engine/ui/Ui.h"
#include "game/config/Build.h"
#include "game/shell/widgets/Plan.h"
#include "game/text/StringParser.h"

namespace game {

TransitionLayer::TransitionLayer(BaseController& controller, bool toLogin) : BaseLayer(controller) {
    engine::Node* root = build(*this, {.layout = "UI/LoginUI/TransitionLayer.csb", .timelines = {{}}});
    engine::setText(engine::find(root, "Text_tips"), toLogin ? textOf("game_waitTips0") : "");
    engine::setText(engine::find(root, "Text_version"),
                    toLogin ? textOf("now_versionnub") + kClientVersion : "");
    touches_->began = [](const engine::Touch&) { return true; };
    touches_->swallows = false;
    listen(touches_);
    if (toLogin) listenToKeys();
}

}  // namespace game
