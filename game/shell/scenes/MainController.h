// The main scene, in which the player spends all the time after the splash. A new one, with a new controller,
// is built each time the player logs in or out:
//
//     auto scene = make<MainScene>();
//     scene->initWith(MAIN_SCENE_GAMESELECT);
//     stage().run(scene);
#pragma once

#include "game/shell/client/Client.h"
#include "game/shell/scenes/BaseScene.h"

namespace game {

class MainController : public BaseController {
public:
    using BaseController::BaseController;
    void initWith(GameMainScene state);
    void onLayerEnterTransitionDidFinish(BaseLayer& layer) override;

    // For whoever builds a scene that shall log the player in by itself.
    bool m_bAutoLogin = false;         // with the account of the last login, when the scene has entered
    bool m_bRootEntryPending = false;  // it hasn't yet
    bool m_bAutoLoginOnEntry = false;  // the login screen reads and clears it
};

class MainScene : public BaseScene {
public:
    MainController& initWith(GameMainScene state);
};

}  // namespace game
