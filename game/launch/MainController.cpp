/*
 * Runs the main scene from the first screen to the next switch. switchMainScene closes the open
 * screens and builds a MainScene, whose MainController subscribes to notices and then opens the
 * screen that its state asks for. From there on notices drive it: a login starts a timer and ends
 * in a new scene at home, in a message or in a timeout, while purchases and lost lines bring up
 * tips. The timer and the failure handler share m_loginOutTime, so that a login that has timed out
 * isn't reported a second time.
 */
#include "game/launch/MainController.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Picture.h"
#include "engine/scene/Stage.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/bridge/account/AccountNotices.h"
#include "game/log/Log.h"
#include "game/models/broadcasts/BroadcastManager.h"
#include "game/models/items/ItemModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/App.h"
#include "game/notices/Items.h"
#include "game/notices/Login.h"
#include "game/notices/Mail.h"
#include "game/notices/Network.h"
#include "game/screens/broadcasts/ScrollText.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr float kLongestLogin = 25;  // once the account has gone to the hall
constexpr int kBroadcastBar = -1028;

LoginChooseLayer* loginScreen() {
    return UIManager::GetInstance().GetUILayer<LoginChooseLayer>(UI_TYPE_LOGIN_CHOOSE);
}

// Maps 4 to MAIN_SCENE_LOGIN and casts other numbers as they are, so 5 becomes
// MAIN_SCENE_SELECTFIELD. A number outside the enum passes too, and openFirstScreen then opens
// nothing for it.
GameMainScene stateOf(int state) {
    constexpr int kLoginToo = 4;
    return state == kLoginToo ? MAIN_SCENE_LOGIN : GameMainScene(state);
}

// Behind them the home screen waits, and hears nothing.
bool isAmongRooms() {
    constexpr eUIType kLists[] = {UI_TYPE_SELECT_FIELD, UI_TYPE_FANFAN_SELECT_FIELD, UI_TYPE_MATCH};
    return std::ranges::any_of(kLists, [](eUIType it) { return UIManager::GetInstance().GetUILayer(it); });
}

}  // namespace

// The order matters: the root layer is set and the notices are observed before the first screen
// opens, because a screen may post a notice while it is still opening. The login notices are
// observed only in the login state.
MainController::MainController(BaseScene& scene, GameMainScene state, LoginStart login)
    : BaseController(scene),
      m_mainSceneState(stateOf(state)),
      m_login(login),
      m_pMainLayer(engine::make<MainLayer>(*this)) {
    setRootLayer(m_pMainLayer);
    Observe();
    if (m_mainSceneState == MAIN_SCENE_LOGIN)
        ObserveLogin();  // later on, the open screen tells of a lost line
    openFirstScreen();
}

void MainController::Observe() {
    auto& notices = engine::notices();
    notices.observe(this, NOTIFY_ONLOGINSUCCESS, [this] { NotifyLoginSuccess(); });
    notices.observe(this, NOTIFY_ONGOODSPAY, [this](Purchase purchase) { goodsPayNotification(purchase); });
    notices.observe(this, NOTIFY_ONBUYCARD, [this] { buyCardNotification(); });
    notices.observe(this, NOTIFY_ONDISCONNECTINCHOOSEPLAYSCENE, [this] { NotifyConnDisconnect(); });
    notices.observe(this, NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE, [this] { NotifyReConnSuccess(); });
    notices.observe(this, NOTIFY_BROCAST_SHOW_FINISHED, [this] { removeBrocast(); });
    // The flag is read when the notice comes, not when it is observed, so it may be set at any
    // time after construction.
    notices.observe(this, NOTIFY_CANCELDOWNLOADAPK, [this] {
        if (m_exitsOnCancel) engine::stage().end();
    });
    notices.observe(this, NOTIFY_REQUESTVIPINFO, [] { note("MainController::NotifyRequestVipInfo"); });
}

// Covers a login from its start to its failure. The five problems in the loop bring the menu back
// and stop the timer, so no timeout message follows them.
void MainController::ObserveLogin() {
    auto& notices = engine::notices();
    notices.observe(this, NotifyOnLoginBegin, [this] { m_loginOutTime = false; });
    notices.observe(this, NOTIFY_STARTACCESS, [this] { loginStartNotification(); });
    notices.observe(this, NOTIFY_ONLOGINFAILED, [this](auto& reason) { NotifyLoginFailed(reason); });
    for (const auto& problem : {NOTIFY_LRVNOTINSTALL, NOTIFY_LRVNOTSUPPORTAPI, NOTIFY_LRVLOGINSTARTFAILED,
                                NOTIFY_ZankNOTINSTALL, NOTIFY_ZankNOTSUPPORTAPI})
        notices.observe(this, problem, [this] { showLoginMenu(); });
}

// The callbacks capture a bare `this`, so both the notices and the timers registered under it have
// to be dropped before the controller goes.
void MainController::OnDestory() {
    engine::notices().removeAll(this);
    engine::ticker().cancelAll(this);
}

void MainController::openFirstScreen() {
    SelectFieldModel::GetInstance().SetFanfanMode(false);  // the phone lies again
    TableSession::GetInstance().setLeaveCurGameReaSon(0);
    switch (m_mainSceneState) {
        case MAIN_SCENE_LOGIN:
            // Observed before the update screen opens, since that screen may report its end at
            // once. Observed afterwards, such a notice would be missed and the login screen would
            // not open.
            engine::notices().observe(this, NOTIFY_ON_UPDATE_END, [this] {
                engine::notices().remove(this, NOTIFY_ON_UPDATE_END);  // the next one is for the next scene
                loadLoginLayer();
            });
            openScreen(ways::Update);
            break;
        case MAIN_SCENE_GAMESELECT:
            openScreen(ways::Home);
            break;
        case MAIN_SCENE_SELECTFIELD:
            // The kind of room is kept in TableSession rather than in the scene, so a newly built
            // scene can return to the same list.
            openScreen(ways::Rooms, {.roomType = TableSession::GetInstance().m_nGameRoomType});
            break;
    }
}

// --- login

void MainController::onLayerEnterTransitionDidFinish(BaseLayer& layer) {
    // The root layer is compared by address, so the end of another layer's transition doesn't
    // start the automatic login.
    if (&layer == getRootLayer() && m_mainSceneState == MAIN_SCENE_LOGIN) AccountLogin::autoPLSDKLogin();
}

void MainController::loadLoginLayer() {
    openScreen<LoginChooseLayer>(m_login);
}

// The hall has the account, and as long again as the account service had.
void MainController::loginStartNotification() {
    m_loginOutTime = false;
    if (!UIManager::GetInstance().GetUILayer(UI_TYPE_LOADING)) return;  // the hall has answered at once
    // The loading layer gets 26 and the timer 25, so logTimeOut comes first and can say what went
    // wrong before the layer runs out by itself.
    LoadingLayer::ShowLoadingLayer(kLongestLogin + 1);
    // A repeated notice starts the 25 seconds anew instead of leaving an older timer to fire
    // early.
    engine::ticker().cancel(this, "logTimeOut");
    engine::ticker().once(this, "logTimeOut", kLongestLogin, [this](float) { logTimeOut(); });
}

// The flag stays set until the next login begins, and a failure that arrives in the meantime is
// swallowed by NotifyLoginFailed.
void MainController::logTimeOut() {
    m_loginOutTime = true;
    MessageBoxUILayer::ShowMessage(textOf("login_timeout"));
    showLoginMenu();
}

// The timer is stopped even when the login screen is no longer open; only the menu needs the
// screen.
void MainController::showLoginMenu() {
    engine::ticker().cancel(this, "logTimeOut");
    if (LoginChooseLayer* screen = loginScreen()) screen->ShowMenu();
}

// The messages have to follow the switch, because it closes all screens and would take them along.
// A success that arrives at home goes the same way and builds the home scene anew.
void MainController::NotifyLoginSuccess() {
    LoadingLayer::HideLoadingLayer();
    switchMainScene(MAIN_SCENE_GAMESELECT);
    for (const std::string& notice : getNoticeInfo("2")) MessageBoxUILayer::ShowMessage(notice);
}

// The timer is stopped first in either case, so a failure after 10 seconds isn't followed by a
// timeout at 25. An empty reason is replaced by a general text, so the box is never blank for lack
// of one.
void MainController::NotifyLoginFailed(const std::string& reason) {
    engine::ticker().cancel(this, "logTimeOut");
    if (m_loginOutTime) return;
    MessageBoxUILayer::ShowMessage(reason.empty() ? textOf("login_faild") : reason);
}

// Without an open login screen the request is dropped.
void MainController::logInWith(OBase::OrvoPlatform platform) {
    if (LoginChooseLayer* screen = loginScreen()) screen->DelayLogin(platform);
}

void MainController::loginGuestCallBack() {
    constexpr int kGuestNotice = 11;
    SoundManager::playSound(SOUND_MENU_BUTTON);
    if (LoginChooseLayer* screen = loginScreen()) screen->removeByTag(kGuestNotice);
    logInWith(OBase::OrvoPlatform::Guest);
}

void MainController::cancelLogin() {
    note("MainController::cancelLogin");
}

// --- a lost line

void MainController::NotifyConnDisconnect() {
    if (isAmongRooms()) m_pMainLayer->showReconnectTips();
}
void MainController::NotifyReConnSuccess() {
    m_pMainLayer->removeSuccessReconnectTips();
}

// --- broadcasts

void MainController::getTempBroMsg() {
    constexpr int kTypes[] = {1001, 1002, 1004}, kAbove = 10000;
    constexpr float kHeight = 135;
    const auto& message = BroadcastManager::GetInstance().getTempMsg();
    // With the switch on, a message of type 1002 goes on and one of type 1003 stops here.
    if (!m_showsBroadcasts || std::ranges::count(kTypes, message.nBroType) == 0) return;
    const auto bar = engine::Picture::create("UI/MainUI/broadcastBg.png");
    if (!bar) return;
    const auto text = engine::make<ScrollText>(message, bar->size());
    // Half the bar's size puts the text in its middle, moved by 2 in height. The bar's own anchor
    // of 0.5 does the same for its width on the stage.
    text->setPosition({bar->size().width / 2, bar->size().height / 2 - 2});
    bar->add(text);
    bar->setAnchor({0.5f, 0});
    bar->setPosition({engine::stage().size().width / 2, kHeight});
    // The old bar goes before the new one is added under the same tag. The other way round, the
    // removal by tag could hit the new one.
    removeBrocast();
    m_pMainLayer->add(bar, kAbove, kBroadcastBar);
}

void MainController::removeBrocast() {
    m_pMainLayer->removeByTag(kBroadcastBar);
}

// --- purchases

void MainController::goodsPayNotification(Purchase purchase) {
    // Whatever isn't Purchase::Goods is announced as a renewal.
    TipsLayer::showTips(textOf(purchase == Purchase::Goods ? "buySuccess" : "renewSuccess"));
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

// Notices and timers are dropped first, so this controller doesn't react to anything while the
// empty scene takes its place.
void MainController::showMain() {
    OnDestory();
    UIManager::GetInstance().ClearAllUILayer();
    const auto scene = engine::make<GameScene>();
    scene->initWith();
    engine::stage().run(scene);
}

void MainController::showChoosePlayScene() {
    switchMainScene(MAIN_SCENE_GAMESELECT);
}

void MainController::updateGame() {
    note("MainController::updateGame");
}

// Button 1 ends the app; any other number leaves it running.
void MainController::OnExitGameCallback(int button) {
    if (button == 1) engine::stage().end();
}

// Gives null when the current scene isn't a BaseScene or is led by another controller, as after
// showMain, so callers have to check.
MainController* UIManager::GetMainController() const {
    const auto* scene = engine::cast<BaseScene>(GetCurrentScene());
    return scene ? engine::cast<MainController>(scene->getRootController()) : nullptr;
}

// The old screens are closed before the new scene is set up, because initWith already opens the
// first screen and a later clearing would close that one too.
void switchMainScene(GameMainScene state, LoginStart login) {
    UIManager::GetInstance().ClearAllUILayer();
    const auto scene = engine::make<MainScene>();
    scene->initWith(state, login);
    engine::stage().run(scene);
}

}  // namespace game
