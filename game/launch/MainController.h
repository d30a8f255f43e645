// The main scene, in which the player spends all the time after the splash. A new one, with a new controller,
// is built each time the player logs in or out:
//
//     switchMainScene(MAIN_SCENE_GAMESELECT);                                     // home
//     switchMainScene(MAIN_SCENE_LOGIN, {.platform = OrvoPlatform::Zank});        // and in again by itself
//
// The controller opens the first screen and tells the player what any screen may bring about: a login that failed or
// takes too long, a purchase, a lost line.
#pragma once

#include "game/launch/MainLayer.h"
#include "game/screens/login/LoginChooseLayer.h"
#include "game/screens/notices/NoticeBoardLayer.h"

namespace game {

enum class Purchase;

enum GameMainScene {
    MAIN_SCENE_LOGIN = 0,  // 4 means the same
    MAIN_SCENE_GAMESELECT = 1,
    MAIN_SCENE_SELECTFIELD = 5
};

class MainController : public BaseController, public NoticeBoardListner, public MainControllerWithoutEffect {
public:
    MainController(BaseScene& scene, GameMainScene state, LoginStart login);
    void onLayerEnterTransitionDidFinish(BaseLayer& layer) override;
    void onLayerKeyBackClicked(BaseLayer&) override { cancelLogin(); }
    void onNoticeBoardDialogExitClick(engine::Node&) override {}

    // --- For whoever leads the player on without its screens
    void loginZankCallBack() { logInWith(OBase::OrvoPlatform::Zank); }
    void loginLRVCallBack() { logInWith(OBase::OrvoPlatform::Lurvi); }
    void loginGuestCallBack();
    void cancelLogin();  // this and the next leave a line in the log
    void updateGame();
    void showMain();             // an empty scene, for screens that need no other
    void showChoosePlayScene();  // home
    void OnExitGameCallback(int button);
    bool m_exitsOnCancel = false;  // the app ends when the player doesn't want its new version

    // The broadcast that runs in the home screen's bar is shown here, too, as long as the switch is on.
    void getTempBroMsg();
    bool m_showsBroadcasts = false;

private:
    void Observe();
    void ObserveLogin();
    void OnDestory();
    void openFirstScreen();

    void loadLoginLayer();
    void logInWith(OBase::OrvoPlatform platform);
    void loginStartNotification();
    void logTimeOut();
    void showLoginMenu();
    void NotifyLoginSuccess();
    void NotifyLoginFailed(const std::string& reason);

    void NotifyConnDisconnect();
    void NotifyReConnSuccess();
    void removeBrocast();
    void goodsPayNotification(Purchase purchase);
    void buyCardNotification();

    const GameMainScene m_mainSceneState;
    const LoginStart m_login;
    const engine::Own<MainLayer> m_pMainLayer;
    bool m_loginOutTime = false;  // the player knows already that he isn't in
};

class MainScene : public BaseScene {
public:
    MainScene() : BaseScene(SceneType::Main) {}
    void initWith(GameMainScene state, LoginStart login = {});
};

// Closes all screens and goes on in a new main scene.
void switchMainScene(GameMainScene state, LoginStart login = {});

}  // namespace game
