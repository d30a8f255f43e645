#include "game/launch/MainController.h"

#include "engine/scene/Stage.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/bridge/account/AccountNotices.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Notices.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/Ways.h"
#include "game/text/StringParser.h"

namespace game {

MainController::MainController(BaseScene& scene, GameMainScene state, LoginStart login)
    : BaseController(scene), m_mainSceneState(state), m_login(login) {
    setRootLayer(engine::make<BaseLayer>(*this));
    Observe();
    openFirstScreen();
}

void MainController::Observe() {
    auto& notices = engine::notices();
    notices.observe(this, NOTIFY_ONLOGINSUCCESS, [this] { NotifyLoginSuccess(); });
    // Later on, a lost line is for the open screen to tell of.
    if (m_mainSceneState == MAIN_SCENE_LOGIN)
        notices.observe(this, NOTIFY_ONLOGINFAILED, [this](auto& reason) { NotifyLoginFailed(reason); });
    notices.observe(this, NOTIFY_ONGOODSPAY, [this](Purchase purchase) { goodsPayNotification(purchase); });
    notices.observe(this, NOTIFY_ONBUYCARD, [this] { buyCardNotification(); });
    notices.observe(this, NOTIFY_ONENTERROOM_LOCKED,
                    [] { MessageBoxUILayer::ShowMessage(textOf("room_locked")); });
}

void MainController::openFirstScreen() {
    SelectFieldModel::GetInstance().SetFanfanMode(false);  // the phone lies again
    switch (m_mainSceneState) {
        case MAIN_SCENE_LOGIN:
            if (!hasScreen(ways::Update)) return loadLoginLayer();
            engine::notices().observe(this, NOTIFY_ON_UPDATE_END, [this] { loadLoginLayer(); });
            openScreen(ways::Update);
            break;
        case MAIN_SCENE_GAMESELECT:
            openScreen(ways::Home);
            break;
        case MAIN_SCENE_SELECTFIELD:
            openScreen(ways::Rooms, {.roomType = TableSession::GetInstance().m_nGameRoomType});
            break;
    }
}

// --- login

void MainController::onLayerEnterTransitionDidFinish(BaseLayer& layer) {
    if (&layer == getRootLayer() && m_mainSceneState == MAIN_SCENE_LOGIN) AccountLogin::autoPLSDKLogin();
}

void MainController::loadLoginLayer() {
    openScreen<LoginChooseLayer>(m_login);
}

void MainController::NotifyLoginSuccess() {
    LoadingLayer::HideLoadingLayer();
    switchMainScene(MAIN_SCENE_GAMESELECT);
    for (const std::string& notice : getNoticeInfo("2")) MessageBoxUILayer::ShowMessage(notice);
}

void MainController::NotifyLoginFailed(const std::string& reason) {
    MessageBoxUILayer::ShowMessage(reason.empty() ? textOf("login_faild") : reason);
}

// --- purchases

void MainController::goodsPayNotification(Purchase purchase) {
    TipsLayer::showTips(textOf(purchase == Purchase::Goods ? "buySuccess" : "renewSuccess"));
    NetManager::sharedNetManager().OnSendMessage(CS_TAMBOHALL_FETCH_MY_ITEM);
}

void MainController::buyCardNotification() {
    TipsLayer::showTips(textOf("buyCardSuccess"));
    NetManager::sharedNetManager().OnSendMessage(CS_TAMBOHALL_QUERY_TASK_LIST);
}

// --- scenes

void MainScene::initWith(GameMainScene state, LoginStart login) {
    BaseScene::init();
    setRootController(engine::make<MainController>(*this, state, login));
}

void switchMainScene(GameMainScene state, LoginStart login) {
    UIManager::GetInstance().ClearAllUILayer();
    const auto scene = engine::make<MainScene>();
    scene->initWith(state, login);
    engine::stage().run(scene);
}

}  // namespace game
