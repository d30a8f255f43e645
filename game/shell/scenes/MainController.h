// The main scene, in which the player spends all the time after the splash. A new one, with a new controller,
// is built each time the player logs in or out:
//
//     switchMainScene(MAIN_SCENE_GAMESELECT);                                // home
//     switchMainScene(MAIN_SCENE_LOGIN).DelayLogin(OrvoPlatform::Zank);      // and in again by itself
//
// The controller opens the first screen (ScreenList.h) and tells the player what any screen may bring about:
// a login that failed, a purchase, a locked room.
#pragma once

#include "game/shell/scenes/LoginScreen.h"

namespace game {

enum GameMainScene { MAIN_SCENE_LOGIN = 0, MAIN_SCENE_GAMESELECT = 1, MAIN_SCENE_SELECTFIELD = 5 };

class MainController : public BaseController {
public:
    using BaseController::BaseController;
    void initWith(GameMainScene state);
    void onLayerEnterTransitionDidFinish(BaseLayer& layer) override;

    // --- The login screen. It opens once there is nothing to update.
    void loadLoginLayer();
    void SetLoginScreen(engine::Own<LoginScreen> screen);
    LoginScreen* GetLoginScreen() const { return m_pLoginScreen; }  // null when there is none (yet)
    void DelayLogin(OBase::OrvoPlatform platform);                  // as soon as the screen is there

    // --- For whoever builds a scene that shall log the player in by itself.
    bool m_bAutoLogin = false;         // with the account of the last login, when the scene has entered
    bool m_bRootEntryPending = false;  // it hasn't yet
    bool m_bAutoLoginOnEntry = false;  // the login screen reads and clears it
    bool m_bAutoLoginAllowed = true;   // the login screen may use the account of the last login

private:
    void Observe();
    void NotifyLoginSuccess();
    void NotifyLoginFailed(const std::string& reason);
    void goodsPayNotification();
    void buyCardNotification();

    LoginScreen* m_pLoginScreen = nullptr;
    OBase::OrvoPlatform m_wantedLogin = OBase::OrvoPlatform::None;
};

class MainScene : public BaseScene {
public:
    MainController& initWith(GameMainScene state);
};

// Closes all screens and goes on in a new main scene.
MainController& switchMainScene(GameMainScene state);

}  // namespace game
