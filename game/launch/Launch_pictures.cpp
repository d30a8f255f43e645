/*
 * Sets up the moments between launch and home screen that are kept as pictures. Each entry of the
 * table joins a function that builds the scene with the state it starts from and the delay before
 * the picture. The two splash pictures share one function and differ only in their delay, while
 * the transition layer is put on a bare scene of its own, so no real change of scene has to run.
 */
#include "engine/scene/Stage.h"
#include "game/launch/MainController.h"
#include "game/launch/SplashScene.h"
#include "game/launch/TransitionLayer.h"
#include "game/models/broadcasts/BroadcastManager.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/UIManager.h"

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

void showBroadcast() {
    UIManager::GetInstance().ClearAllUILayer();
    BrocastMsg::BrocastMessage message{.nBroType = 1001, .nSpeed = 2};
    message.set_szContent("今晚八点维护，请各位提前结束对局。");
    // The message has to be stored before getTempBroMsg() fetches it. Without a main controller it
    // stays stored and nothing is shown.
    BroadcastManager::GetInstance().preserveTempMsg(message);
    MainController* controller = UIManager::GetInstance().GetMainController();
    if (!controller) return;
    controller->m_showsBroadcasts = true;
    controller->getTempBroMsg();
}

const Pictures kLaunch = {
    "launch",
    {
        {"first picture", launch, {.from = From::EmptyScene, .after = 0.3f}},
        {"second picture", launch, {.from = From::EmptyScene, .after = 0.9f}},
        {"on the way to the login",
         [] { cover(TransitionLayer::kToLogin); },
         {.from = From::EmptyScene, .after = 0.4f}},
        {"on the way", [] { cover(1); }, {.from = From::EmptyScene, .after = 0.4f}},
        {"a broadcast", showBroadcast, {.from = From::Home, .after = 5}},
    },
};

}  // namespace
}  // namespace game
