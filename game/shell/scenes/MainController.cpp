/*
 * Builds the main scene and reacts to notices while it stands. switchMainScene closes the old
 * screens, makes a scene whose controller opens its first screen, marks whether it logs in by
 * itself, and only then runs it. Once the root layer has entered, a marked controller asks the
 * client to log in; the login notices then lead to another new scene or back to the login menu. A
 * service asked for before the login screen exists waits in m_wantedLogin.
 */
#include "game/shell/scenes/MainController.h"

#include "engine/scene/Stage.h"
#include "game/notices/Notices.h"
#include "game/shell/client/Client.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ScreenList.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr int kLoginZ = 2;

}  // namespace

void MainController::initWith(GameMainScene state) {
    setRootLayer(engine::make<BaseLayer>(*this));
    Observe();
    switch (state) {
        case MAIN_SCENE_LOGIN:
            // With an update screen in the list, the login screen needs a later call of
            // loadLoginLayer.
            if (hasScreen(UI_TYPE_UPDATE)) {
                openScreen(UI_TYPE_UPDATE);
            } else {
                loadLoginLayer();
            }
            break;
        case MAIN_SCENE_GAMESELECT:
            openScreen(UI_TYPE_HOME);
            break;
        case MAIN_SCENE_SELECTFIELD:
            openScreen(UI_TYPE_SELECT_FIELD);
            break;
    }
}

void MainController::Observe() {
    auto& notices = engine::notices();
    notices.observe(this, NOTIFY_ONLOGINSUCCESS, [this] { NotifyLoginSuccess(); });
    notices.observe(this, NOTIFY_ONLOGINFAILED, [this](auto& reason) { NotifyLoginFailed(reason); });
    notices.observe(this, NOTIFY_ONGOODSPAY, [this] { goodsPayNotification(); });
    notices.observe(this, NOTIFY_ONBUYCARD, [this] { buyCardNotification(); });
    notices.observe(this, NOTIFY_ONENTERROOM_LOCKED,
                    [] { MessageBoxUILayer::ShowMessage(textOf("room_locked")); });
}

void MainController::onLayerEnterTransitionDidFinish(BaseLayer& layer) {
    // Other layers are turned away before the exchange, so they can't use up the flag; a second
    // entry of the root layer finds it false and asks for no further login.
    if (&layer != getRootLayer() || !std::exchange(m_bRootEntryPending, false)) return;
    if (m_bAutoLogin) client().logInStoredAccount();
}

// --- login

void MainController::loadLoginLayer() {
    openScreen(UI_TYPE_LOGIN_CHOOSE);
}

void MainController::SetLoginScreen(engine::Own<LoginScreen> screen) {
    m_pLoginScreen = screen.get();
    getRootLayer()->add(std::move(screen), kLoginZ);
    // m_pLoginScreen must be set by now, or DelayLogin would only store the service again.
    if (m_wantedLogin != OBase::OrvoPlatform::None)
        DelayLogin(std::exchange(m_wantedLogin, OBase::OrvoPlatform::None));
}

void MainController::DelayLogin(OBase::OrvoPlatform platform) {
    if (m_pLoginScreen) return m_pLoginScreen->DelayLogin(platform);
    m_wantedLogin = platform;
}

void MainController::NotifyLoginSuccess() {
    LoadingLayer::HideLoadingLayer();
    // This puts another scene in place of this controller's, so nothing below uses members. The
    // boxes come after it because it closes all screens.
    switchMainScene(MAIN_SCENE_GAMESELECT);
    for (const std::string& notice : client().notices("2")) MessageBoxUILayer::ShowMessage(notice);
}

void MainController::NotifyLoginFailed(const std::string& reason) {
    MessageBoxUILayer::ShowMessage(reason.empty() ? textOf("login_faild") : reason);
    if (m_pLoginScreen) m_pLoginScreen->ShowMenu();
}

// --- purchases

void MainController::goodsPayNotification() {
    const auto purchase = client().takePurchase();
    // A notice with no purchase to take shows no tip and requests nothing.
    if (purchase == Client::Purchase::None) return;
    TipsLayer::showTips(textOf(purchase == Client::Purchase::Goods ? "buySuccess" : "renewSuccess"));
    client().requestItems();
}

void MainController::buyCardNotification() {
    TipsLayer::showTips(textOf("buyCardSuccess"));
    client().requestTasks();
}

// --- scenes

// Screens that open meanwhile may ask for the controller, so it is known before it starts.
MainController& MainScene::initWith(GameMainScene state) {
    BaseScene::init();
    const auto controller = engine::make<MainController>(*this);
    setRootController(controller);
    UIManager::GetInstance().SetMainController(controller);
    controller->initWith(state);
    return *controller;
}

MainController& switchMainScene(GameMainScene state) {
    // Must come first, or it would close the screens that the new controller opens.
    UIManager::GetInstance().ClearAllUILayer();
    const auto scene = engine::make<MainScene>();
    MainController& controller = scene->initWith(state);
    // Set before the scene runs, since its entry reads them: both are true for MAIN_SCENE_LOGIN
    // and false for the other two.
    controller.m_bAutoLogin = controller.m_bRootEntryPending = state == MAIN_SCENE_LOGIN;
    engine::stage().run(scene);
    return controller;
}

}  // namespace game
