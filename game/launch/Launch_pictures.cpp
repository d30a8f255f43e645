#include "engine/scene/Stage.h"
#include "game/launch/SplashScene.h"
#include "game/launch/TransitionLayer.h"
#include "game/shell/screens/Pictures.h"

namespace game {
namespace {

void launch() {
    const auto splash = engine::make<SplashScene>();
    splash->init();
    engine::stage().run(splash);
}

void cover(int mode) {
    const auto scene = engine::make<BaseScene>(SceneType::Main);
    const auto controller = engine::make<BaseController>(*scene);
    controller->setRootLayer(engine::make<TransitionLayer>(*controller, mode));
    scene->setRootController(controller);
    engine::stage().run(scene);
}

const Pictures kLaunch = {
    "launch",
    {
        {"first picture", launch, {.from = From::EmptyScene, .after = 0.3f}},
        {"second picture", launch, {.from = From::EmptyScene, .after = 0.9f}},
        {"on the way to the login", [] { cover(TransitionLayer::kToLogin); }, {.from = From::EmptyScene, .after = 0.4f}},
        {"on the way", [] { cover(1); }, {.from = From::EmptyScene, .after = 0.4f}},
    },
};

}  // namespace
}  // namespace game
