#include "engine/scene/Stage.h"
#include "game/launch/SplashScene.h"
#include "game/shell/screens/Pictures.h"

namespace game {
namespace {

void launch() {
    const auto splash = engine::make<SplashScene>();
    splash->init();
    engine::stage().run(splash);
}

const Pictures kLaunch = {
    "launch",
    {
        {"first picture", launch, {.from = From::EmptyScene, .after = 0.3f}},
        {"second picture", launch, {.from = From::EmptyScene, .after = 0.9f}},
    },
};

}  // namespace
}  // namespace game
