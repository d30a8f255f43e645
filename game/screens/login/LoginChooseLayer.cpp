#include "game/screens/login/LoginChooseLayer.h"

#include "engine/loop/Clock.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/Picture.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Ui.h"
#include "game/notices/Notices.h"
#include "game/screens/login/LoginPrivacy.h"
#include "game/shell/client/Client.h"
#include "game/shell/client/Version.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/OrvoLogin.h"
#include "game/shell/screens/ScreenList.h"
#include "game/shell/screens/UIManager.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"
#include "hall/log/Log.h"
#include "sdk/IOrvoAccountService.h"

namespace game {
namespace {

using namespace engine;
using OBase::OrvoPlatform;

constexpr const char* kLayout = "UI/LoginUI/LoginChooseLayer.csb";
constexpr float kLongestLogin = 25;
constexpr int kSparks = 16;

NOrvo::IOrvoAccountService* accounts() {
    auto* service = NOrvo::FindService<NOrvo::IOrvoAccountService>();
    if (!service) hall::log(hall::LogLevel::Error, "Zozuv", "LoginChooseLayer: GetAccountService Error");
    return service;
}

// The account of the last login.
std::optional<OBase::_tagOrvoAccountInfo> storedAccount() {
    auto* service = accounts();
    return service ? service->GetRecord() : std::nullopt;
}

void pressWith(Node* button, std::function<void()> click) {
    const float scale = button ? button->scale().x : 1;
    onClick(button, [click = std::move(click)](Widget&) { click(); });
    onTouch(button, [scale](Widget& it, TouchPhase phase) {
        if (phase != TouchPhase::Moved) it.setScale(phase == TouchPhase::Began ? scale * 0.95f : scale);
    });
}

}  // namespace

LoginChooseLayer::LoginChooseLayer(MainController& controller)
    : LoginScreen(controller), m_pController(&controller) {
    LoadingLayer::HideLoadingLayer();
    client().forgetPlayer();
    constructUI();
    Observe();
    SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
}

LoginChooseLayer::~LoginChooseLayer() = default;

// --- building

void LoginChooseLayer::constructUI() {
    const auto root = loadLayout(kLayout);
    add(root);
    play(root.get(), kLayout, "loop", true);
    m_pLoginMenu = find("Node_menu");
    pressWith(find("Button_zank"), [this] { Zank_callback(); });
    pressWith(find("Button_lurvi"), [this] { Lurvi_callback(); });
    pressWith(find("Button_age"), [this] { OntouchrightAge(); });
    for (int line = 1; line <= 5; ++line) {
        const std::string key = "AntiAddictionTips" + std::to_string(line);
        setText(find(key), textOf(key));
    }
    setText(find("Text_version"), kClientVersion);
    Node* strip = find("Node_LoginPrivacy");
    m_pPrivacy = std::make_unique<LoginPrivacy>(strip ? *strip : *this);
    AddSparks();
    FitFrame();
}

// They rise from the board, each on a way of its own.
void LoginChooseLayer::AddSparks() {
    Node* place = find("Node_sparks");
    for (int i = 0; place && i < kSparks; ++i) {
        const auto spark = Picture::create("UI/LoginUI/spark.png");
        if (!spark) return;
        const float time = float(dice().between(30, 60)) / 10;
        spark->setOpacity(0);
        spark->run(
            seq(delay(float(dice().between(0, 50)) / 10),
                forever(seq(
                    callWith([](Node& node) {
                        node.setPosition({float(dice().between(60, 1076)), float(dice().between(220, 330))});
                        node.setScale(float(dice().between(5, 14)) / 10);
                    }),
                    together(moveBy(time, {float(dice().between(-60, 60)), 300}),
                             seq(fadeIn(time * 0.2f), fadeOut(time * 0.8f)))))));
        place->add(spark);
    }
}

void LoginChooseLayer::FitFrame() {
    if (!UIManager::IsLowScreenRatio()) return;
    Node* background = find("Image_bg");
    UIManager::ScaleBgForLowScreenRatio(background, 1);
    UIManager::MoveOffsetForLowScreenRatio(background, 0.5f);
    UIManager::MoveOffsetForLowScreenRatio(m_pLoginMenu, 0.25f);
    UIManager::MoveOffsetForLowScreenRatio(find("Node_title"), 0.6f);
    UIManager::MoveOffsetForLowScreenRatio(find("Logo"), 1);
    UIManager::MoveOffsetForLowScreenRatio(find("Button_age"), 1);
}

void LoginChooseLayer::Observe() {
    ticker().every(this, "OnCheckOrvoLoginTimer", 0.2f, [this](float) { OnCheckOrvoLoginTimer(); });
    notices().observe(this, NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK, [this] { OnChangeAccountOK(); });
    notices().observe(this, NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_CANCEL, [this] { OnChangeAccountCancel(); });
    notices().observe(this, NOTIFY_ON_DADUVIDUVI_CHANGE_PRIVACY_AGREE_STATE,
                      [this] { m_pPrivacy->SetPrivacyState(); });
    onKey([](int code) {
        if (code == kBackKey) MessageBoxUILayer::AskToQuit();
    });
}

// --- the menu

void LoginChooseLayer::ShowMenu() {
    ticker().cancel(this, "DelayShowMenu");
    LoadingLayer::HideLoadingLayer();
    show(m_pLoginMenu, true);
}

void LoginChooseLayer::HideMenu() {
    LoadingLayer::ShowLoadingLayer(kLongestLogin);
    show(m_pLoginMenu, false);
    ticker().once(this, "DelayShowMenu", kLongestLogin, [this](float) { ShowMenu(); });
}

// --- the player logs in

void LoginChooseLayer::Zank_callback() {
    Press(OrvoPlatform::Zank);
}

void LoginChooseLayer::Lurvi_callback() {
    auto* service = accounts();
    const bool installed = !service || service->IsPlatformInstalled(OrvoPlatform::Lurvi);
    Press(installed ? OrvoPlatform::Lurvi : OrvoPlatform::LurviWithoutApp);
}

void LoginChooseLayer::Press(OrvoPlatform platform) {
    if (m_pPrivacy->PrivacyProcess()) return;
    m_pPrivacy->Lock();
    if (!client().switchesArrived()) {
        client().requestSwitches();
        client().requestWhiteList();
        return MessageBoxUILayer::ShowMessage(textOf("reconnect_tips"));
    }
    SoundManager::playSound(SOUND_MENU_BUTTON);
    Login(platform);
}

void LoginChooseLayer::OntouchrightAge() {
    if (!UIManager::GetInstance().GetUILayer(UI_TYPE_LOGIN_PRIVACY_TIP1))
        openScreen(UI_TYPE_LOGIN_PRIVACY_TIP1);
}

void LoginChooseLayer::Login(OrvoPlatform platform) {
    auto* service = accounts();
    if (!service) return ShowMenu();
    if (platform == OrvoPlatform::Lurvi && !service->IsPlatformInstalled(platform)) {
        MessageBoxUILayer::ShowMessage(textOf("lrv_not_install"));
        return ShowMenu();
    }
    OrvoLogin::GetInstance().m_bWaitOrvoLogin = true;
    service->Login(platform);
    notices().post(NotifyOnLoginBegin);
    HideMenu();
}

void LoginChooseLayer::DelayLogin(OrvoPlatform platform) {
    if (m_pPrivacy->PrivacyProcess()) return;
    m_pPrivacy->Lock();
    HideMenu();
    ticker().once(this, "DelayLogin", 0.5f, [this, platform](float) { Login(platform); });
}

// --- the screen logs in

void LoginChooseLayer::onEnterFinished() {
    LoginScreen::onEnterFinished();
    MainController* controller = m_pController.get();
    if (!controller || !std::exchange(controller->m_bAutoLoginOnEntry, false)) return;
    LogInByItself();
    for (const std::string& notice : client().notices("1")) MessageBoxUILayer::ShowMessage(notice);
}

void LoginChooseLayer::LogInByItself() {
    client().logsInByItself() ? OrvoFirstAutoLogin() : checkLoginHistory();
}

void LoginChooseLayer::OrvoFirstAutoLogin() {
    if (m_pPrivacy->PrivacyProcess()) return;
    OrvoLogin::GetInstance().m_bAutoLogin = true;
    Login(OrvoPlatform::Stored);
}

void LoginChooseLayer::checkLoginHistory() {
    const MainController* controller = m_pController.get();
    if (!controller || !controller->m_bAutoLoginAllowed || m_pPrivacy->PrivacyProcess()) return;
    const auto account = storedAccount();
    const auto wakeUp = client().wakeUp();
    if (wakeUp.pending) client().answerWakeUp();

    if (!account || account->openid.empty()) {
        if (wakeUp.pending) AnswerWakeUp();
        return;
    }
    const bool same =
        wakeUp.platform == account->platform && (wakeUp.openid.empty() || wakeUp.openid == account->openid);
    if (wakeUp.pending && !same) return client().askToChangeAccount(wakeUp.platform);

    // As if the account service had just answered.
    OrvoLogin& login = OrvoLogin::GetInstance();
    login.m_bOrvoLoginResult = login.m_bOrvoLoginSuccess = true;
    HideMenu();
}

// The button of the service that has opened the app.
void LoginChooseLayer::AnswerWakeUp() {
    using WakeUp = Client::WakeUp;
    const unsigned kinds = client().wakeUp().kinds;
    if (kinds & WakeUp::ZankCentre) {
        Zank_callback();
    } else if (kinds & (WakeUp::LurviCentre | WakeUp::Lurvi)) {
        Lurvi_callback();
    }
}

void LoginChooseLayer::OnCheckOrvoLoginTimer() {
    OrvoLogin& login = OrvoLogin::GetInstance();
    if (!std::exchange(login.m_bOrvoLoginResult, false)) return;
    if (!std::exchange(login.m_bAutoLogin, false) || !client().logsInByItself())
        return TakeResult(login.m_bOrvoLoginSuccess);
    ShowMenu();
    if (login.m_bOrvoLoginSuccess || client().wakeUp().pending) checkLoginHistory();
}

void LoginChooseLayer::TakeResult(bool success) {
    const auto account = success ? storedAccount() : std::nullopt;
    if (!account) return ShowMenu();
    const bool hasHall = account->platform == OrvoPlatform::Lurvi || account->platform == OrvoPlatform::Zank;
    if (!hasHall || account->openid.empty()) return;  // the menu comes back in its time
    ticker().cancel(this, "DelayShowMenu");
    client().logIn(*account);
}

// --- another account than the one that has opened the app

void LoginChooseLayer::OnChangeAccountOK() {
    using WakeUp = Client::WakeUp;
    notices().remove(this, NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK);
    client().answerWakeUp();
    const unsigned kinds = client().wakeUp().kinds;
    if (kinds & (WakeUp::ZankCentre | WakeUp::Zank)) {
        Zank_callback();
    } else if (kinds & (WakeUp::LurviCentre | WakeUp::Lurvi)) {
        Lurvi_callback();
    }
}

void LoginChooseLayer::OnChangeAccountCancel() {
    notices().remove(this, NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_CANCEL);
    client().forgetWakeUp();
    LogInByItself();
}

}  // namespace game
