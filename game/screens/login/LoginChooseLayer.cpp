/*
 * Runs the login screen from the first frame until an account is handed to the hall. A button goes
 * through Press, a wake-up or a given platform through DelayLogin, and both end in Login, which
 * asks the account service and leaves the answer to TakeResult. When the screen logs in by itself,
 * checkLoginHistory can give TakeResult the stored record without asking the service. HideMenu and
 * ShowMenu bracket each attempt, and consent is checked through m_pPrivacy before one starts.
 */
#include "game/screens/login/LoginChooseLayer.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Particles.h"
#include "engine/ui/Ui.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/bridge/account/AccountNotices.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/config/Build.h"
#include "game/models/LoginModel.h"
#include "game/models/WhiteListModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Login.h"
#include "game/notices/Network.h"
#include "game/screens/login/DesktopLogin.h"
#include "game/screens/login/LoginPrivacy.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Login.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using namespace engine;
using OBase::OrvoPlatform;

// Serves both the loading layer and the timer that brings the menu back, so the two end together.
constexpr float kLongestLogin = 25;

}  // namespace

LoginChooseLayer::LoginChooseLayer(LoginStart start)
    : UIBaseLayer(
          {.type = UI_TYPE_LOGIN_CHOOSE, .showMask = false},
          {.layout = "UI/LoginUI/LoginChooseLayer.csb",
           .widgets = {{"Node_menu", &m_pLoginMenu},
                       {"Button_zank", &LoginChooseLayer::Zank_callback},
                       {"Button_lurvi", &LoginChooseLayer::Lurvi_callback},
                       {"Button_age", &LoginChooseLayer::OntouchrightAge}},
           .notices = {{NOTIFY_ONLOGINFAILED, &LoginChooseLayer::ShowMenu},
                       {NOTIFY_ON_WAKEUP, &LoginChooseLayer::DelayLogin},
                       {REQUEST_GUEST_LOGIN, &LoginChooseLayer::Guest_callback},
                       {NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK, &LoginChooseLayer::OnChangeAccountOK},
                       {NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_CANCEL, &LoginChooseLayer::OnChangeAccountCancel},
                       {NOTIFY_ON_DADUVIDUVI_CHANGE_PRIVACY_AGREE_STATE, &LoginChooseLayer::SetPrivacyState}},
           .timelines = {{.animation = "loop"}},
           .rises = {{"Image_bg", 0.5f},
                     {"Node_menu", 0.25f},
                     {"Node_title", 0.6f},
                     {"Logo", 1},
                     {"Button_age", 1}},
           .grows = {{"Image_bg", 1}}}),
      m_start(start) {}

// Defined here because the header only declares LoginPrivacy, and unique_ptr needs the whole type
// to delete it.
LoginChooseLayer::~LoginChooseLayer() = default;

void LoginChooseLayer::Start() {
    LoadingLayer::HideLoadingLayer();
    PlayerModel::GetInstance().SetMyUin(0);
    // Node and text share a key, AntiAddictionTips1 to AntiAddictionTips5.
    for (int line = 1; line <= 5; ++line) {
        const std::string key = "AntiAddictionTips" + std::to_string(line);
        setText(FindChildNode(key), textOf(key));
    }
    setText(FindChildNode("Text_version"), kClientVersion);
    Node* strip = FindChildNode("Node_LoginPrivacy");
    // Without the strip the screen itself stands in, since LoginPrivacy takes a reference. This
    // has to come before any login: MayBegin and the methods behind Begin use m_pPrivacy without a
    // check.
    m_pPrivacy = std::make_unique<LoginPrivacy>(strip ? *strip : *this);
    if (Node* place = FindChildNode("Node_sparks")) place->add(Particles::create("Particle/huoxing.plist"));
    // The test buttons go inside the menu node, so HideMenu and ShowMenu cover them too.
    if (const Value accounts = testAccounts(); !accounts.empty()) constructUI_WIN32(*m_pLoginMenu, accounts);
    SoundManager::playMusic(SOUND_GAME_BG_MUSIC, true);
    ticker().once(this, "Begin", 0, [this](float) { Begin(); });
}

// --- the menu

void LoginChooseLayer::ShowMenu() {
    // Also called when the service or the hall turns a login down early. The cancel keeps that
    // attempt's timer from running this a second time.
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
    // LurviWithoutApp gets past the check in Login, which turns back plain Lurvi when the app
    // isn't there.
    Press(LoginModel::IsLRVInstalled() ? OrvoPlatform::Lurvi : OrvoPlatform::LurviWithoutApp);
}

void LoginChooseLayer::Press(OrvoPlatform platform) {
    // Consent comes before the switches, so a player without it sees the tip and no message box.
    // The sound is left for a press that really leads to a login.
    if (!MayBegin()) return;
    if (!FeatureSwitches::GetInstance().m_bCgiReceived) return AskForFeatures();
    SoundManager::playSound(SOUND_MENU_BUTTON);
    Login(platform);
}

bool LoginChooseLayer::MayBegin() {
    // PrivacyProcess answers true when consent is missing, and has then already shown the tip.
    if (m_pPrivacy->PrivacyProcess()) return false;
    m_pPrivacy->Lock();
    return true;
}

// Requests the switches and the white list again, but doesn't repeat the login: the player has to
// press once more.
void LoginChooseLayer::AskForFeatures() {
    FeatureSwitches::GetInstance().GetCGI();
    WhiteListModel::GetInstance().GetWhiteList();
    MessageBoxUILayer::ShowMessage(textOf("reconnect_tips"));
}

void LoginChooseLayer::OntouchrightAge() {
    // The age page and the first consent page share this type, so neither is covered by a second
    // one.
    if (!UIManager::GetInstance().GetUILayer(UI_TYPE_LOGIN_PRIVACY_TIP1)) openScreen(ways::RightAge);
}

void LoginChooseLayer::Login(OrvoPlatform platform) {
    // Press has already chosen by the installed app, but DelayLogin passes the platform on as it
    // came. It has hidden the menu by then, hence ShowMenu.
    if (platform == OrvoPlatform::Lurvi && !LoginModel::IsLRVInstalled()) {
        MessageBoxUILayer::ShowMessage(textOf("lrv_not_install"));
        return ShowMenu();
    }
    notices().post(NotifyOnLoginBegin);
    // Comes before the request, so that if the answer arrives during the call, its ShowMenu has
    // the last word.
    HideMenu();
    AccountLogin::GetInstance().Login(platform, this, [this](const auto& account) { TakeResult(account); });
}

void LoginChooseLayer::TakeResult(const std::optional<OBase::_tagOrvoAccountInfo>& account,
                                  LoginHandleType how) {
    // A missing account and one that LoginWithOrvoInfo refuses both bring the buttons back.
    // Otherwise the menu stays hidden and the timer stops, so a later refusal by the hall has to
    // arrive as NOTIFY_ONLOGINFAILED.
    if (!account || !AccountLogin::LoginWithOrvoInfo(*account, how)) return ShowMenu();
    ticker().cancel(this, "DelayShowMenu");
}

// --- the screen logs in

void LoginChooseLayer::Begin() {
    // A given platform wins over byItself, and the operators' notices are then not shown.
    if (m_start.platform != OrvoPlatform::None) return DelayLogin(m_start.platform);
    if (!m_start.byItself) return;
    LogInByItself();
    for (const std::string& notice : getNoticeInfo("1")) MessageBoxUILayer::ShowMessage(notice);
}

void LoginChooseLayer::DelayLogin(OrvoPlatform platform) {
    if (!MayBegin()) return;
    HideMenu();
    // The menu is already hidden, so no button can start a second login in this half second. The
    // box stays locked for a whole second, so consent can't be withdrawn either.
    ticker().once(this, "DelayLogin", 0.5f, [this, platform](float) { Login(platform); });
}

// The account service may first renew the account of the last login.
void LoginChooseLayer::LogInByItself() {
    // With the switch off there is no renewal, and the record is used as it is.
    if (!FeatureSwitches::GetInstance().m_bOrvoAutoLogin) return checkLoginHistory();
    if (m_pPrivacy->PrivacyProcess()) return;
    notices().post(NotifyOnLoginBegin);
    HideMenu();
    AccountLogin::GetInstance().Login(OrvoPlatform::Stored, this, [this](const auto& account) {
        // Ends the wait for the renewal before checkLoginHistory hides the menu again for the next
        // step. The renewed account counts here as a yes or no, since checkLoginHistory reads the
        // record itself. A pending wake-up goes on even when the renewal has failed.
        ShowMenu();
        if (account || QuickLogin::GetInstance().wakeUp().pending) checkLoginHistory();
    });
}

void LoginChooseLayer::checkLoginHistory() {
    if (m_start.platform != OrvoPlatform::None || m_pPrivacy->PrivacyProcess()) return;
    const auto account = AccountLogin::GetRecord();
    // A copy, so that the decisions below rest on the wake-up as it was before answer().
    const WakeUp wakeUp = QuickLogin::GetInstance().wakeUp();
    QuickLogin::GetInstance().answer();
    if (!account) {
        if (wakeUp.pending) AnswerWakeUp();
        return;
    }
    // A wake-up without an openid matches on the platform alone. With a Zank record "A", a Zank
    // wake-up without openid is the same account, while one for "B" isn't and the player is asked.
    const bool same =
        wakeUp.platform == account->platform && (wakeUp.openid.empty() || wakeUp.openid == account->openid);
    if (wakeUp.pending && !same) return QuickLogin::askToChangeAccount(wakeUp.platform);
    HideMenu();
    // The record goes straight to LoginWithOrvoInfo, with no new request to the service.
    TakeResult(account, LoginHandleType::Stored);
}

// The button of the service that has opened the app.
void LoginChooseLayer::AnswerWakeUp() {
    // Read again after answer(), which therefore has to leave kinds alone. If bits of both
    // services are set, Zank wins; with none of these bits the menu simply stays. The callbacks
    // check consent and switches like a real press.
    const unsigned kinds = QuickLogin::GetInstance().wakeUp().kinds;
    if (kinds & WakeUp::ZankCentre) {
        Zank_callback();
    } else if (kinds & (WakeUp::LurviCentre | WakeUp::Lurvi)) {
        Lurvi_callback();
    }
}

// --- a messaging service has opened the app for another account than the player's

void LoginChooseLayer::OnChangeAccountOK(OrvoPlatform to) {
    // Stops listening first, so that a repeated notice can't start a second login.
    notices().remove(this, NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK);
    to == OrvoPlatform::Lurvi ? Lurvi_callback() : Zank_callback();
}

void LoginChooseLayer::OnChangeAccountCancel() {
    notices().remove(this, NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_CANCEL);
    // Has to come before LogInByItself, which then goes on with the stored account instead of the
    // refused wake-up.
    QuickLogin::GetInstance().forget();
    LogInByItself();
}

void LoginChooseLayer::SetPrivacyState() {
    m_pPrivacy->SetPrivacyState();
}

}  // namespace game
