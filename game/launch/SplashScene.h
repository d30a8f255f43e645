// The first scene: two pictures, while the client learns which features are switched on. When it knows, or
// after three seconds by default, the main scene follows, where the player is logged in.
#pragma once

#include "game/launch/BaseScene.h"

namespace game {

class SplashScene : public BaseScene {
public:
    SplashScene() : BaseScene(SceneType::Splash) {}
    void init();
};

}  // namespace game
