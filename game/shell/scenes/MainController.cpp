#include "game/shell/scenes/MainController.h"

#include "game/shell/screens/UIManager.h"

namespace game {

void MainController::initWith(GameMainScene state) {
    setRootLayer(engine::make<BaseLayer>(*this));
    client().openFirstScreen(state);
}

void MainController::onLayerEnterTransitionDidFinish(BaseLayer& layer) {
    if (&layer != getRootLayer() || !std::exchange(m_bRootEntryPending, false)) return;
    if (m_bAutoLogin) client().logInStoredAccount();
}

// Screens that open meanwhile may ask for the controller, so it is known before it starts.
MainController& MainScene::initWith(GameMainScene state) {
    BaseScene::init();
    const auto controller = engine::make<MainController>(*this);
    setRootController(controller);
    UIManager::GetInstance().SetMainController(controller);
    controller->initWith(state);
    return *controller;
}

}  // namespace game
