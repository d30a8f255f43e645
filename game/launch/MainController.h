// The main scene, in which the player spends all the time after the splash. A new one, with a new controller,
// is built each time the player logs in or out:
//
//     switchMainScene(MAIN_SCENE_GAMESELECT);                                     // home
//     switchMainScene(MAIN_SCENE_LOGIN, {.platform = OrvoPlatform::Zank});        // and in again by itself
//
// The controller opens the first screen and tells the player what any screen may bring about: a login that failed, a
// purchase, a locked room.
#pragma once

#include "game/launch/BaseScene.h"
#include "game/screens/login/LoginChooseLayer.h"

namespace game {

enum GameMainScene { MAIN_SCENE_LOGIN = 0, MAIN_SCENE_GAMESELECT = 1, MAIN_SCENE_SELECTFIELD = 5 };

class MainController : public BaseController {
public:
    MainController(BaseScene& scene, GameMainScene state, LoginStart login);
    void onLayerEnterTransitionDidFinish(BaseLayer& layer) override;

private:
    void Observe();
    void openFirstScreen();
    void loadLoginLayer();
    void NotifyLoginSuccess();
    void NotifyLoginFailed(const std::string& reason);
    void goodsPayNotification(Purchase purchase);
    void buyCardNotification();

    const GameMainScene m_mainSceneState;
    const LoginStart m_login;
};

class MainScene : public BaseScene {
public:
    void initWith(GameMainScene state, LoginStart login = {});
};

// Closes all screens and goes on in a new main scene.
void switchMainScene(GameMainScene state, LoginStart login = {});

}  // namespace game
