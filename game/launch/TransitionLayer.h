// Covers the scene while the client gets ready for the next one:
//
//     controller.getRootLayer()->add(make<TransitionLayer>(controller, true));     // to a login: with a word and the version
//
// The back key is the controller's then. Touches go on to what lies below, unless `setSwallowTouches` keeps them.
#pragma once

#include "engine/scene/Touch.h"
#include "game/launch/BaseScene.h"

namespace game {

class TransitionLayer : public BaseLayer {
public:
    TransitionLayer(BaseController& controller, bool toLogin);
    void setSwallowTouches(bool swallow) { touches_->swallows = swallow; }

private:
    engine::Own<engine::TouchListener> touches_ = engine::make<engine::TouchListener>();
};

}  // namespace game
