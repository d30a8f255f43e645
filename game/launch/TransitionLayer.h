// Covers the scene while the client gets ready for the next one:
//
//     controller.getRootLayer()->add(make<TransitionLayer>(controller));     // to a login: with a word and the version
//     controller.getRootLayer()->add(make<TransitionLayer>(controller, 1));  // 1 to 3: elsewhere
//
// To a login, the back key is the controller's. Touches go on to what lies below, unless `setSwallowTouches` keeps them.
#pragma once

#include "engine/scene/Touch.h"
#include "game/launch/BaseScene.h"
#include "game/launch/WithoutEffect.h"

namespace game {

class TransitionLayer : public BaseLayer, public TransitionWithoutEffect {
public:
    static constexpr int kToLogin = 0, kMostModes = 4;

    explicit TransitionLayer(BaseController& controller, int mode = kToLogin);
    void setSwallowTouches(bool swallow) { touches_->swallows = swallow; }
    void updateLayer();                // with pictures that have come since
    static int RandomNumb(int count);  // 0 to count - 1; of 0, any number

private:
    const int mode_;
    engine::Node* pictures_ = nullptr;
    engine::Own<engine::TouchListener> touches_ = engine::make<engine::TouchListener>();
};

}  // namespace game
