#include "game/launch/GlobalEventListener.h"

#include <cstdlib>

#include "game/bridge/UserReport.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/launch/MainController.h"
#include "game/log/Log.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/App.h"
#include "game/notices/Login.h"
#include "game/playing/Playing.h"
#include "game/settings/MyUserDefault.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Login.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"
#include "hall/platform/time/ZKGDateTime.h"
#include "sdk/IOrvoAccountService.h"

namespace game {
namespace {

using OBase::OrvoPlatform;

// The stored account, what it has paid for, and the consent to log in.
void clearLoginRecord() {
    TableSession::GetInstance().m_nMonthCardValidateDay = 0;
    MyUserDefault& options = MyUserDefault::sharedUserDefault();
    options.setIsAgreeLoginPrivacy(false);
    options.writeUserDefaultInfo();
    if (auto* accounts = NOrvo::FindService<NOrvo::IOrvoAccountService>()) return accounts->Logout();
    fault("GetAccountService Error");
}

// Back to the login screen; with a service, in again at once.
void logInAnew(OrvoPlatform next) {
    AccountLogin::Logout();
    switchMainScene(MAIN_SCENE_LOGIN, {.platform = next});
}

void onLogout(OrvoPlatform next = OrvoPlatform::None) {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    QuickLogin::GetInstance().forget();
    logInAnew(next);
}

void logOut() {
    clearLoginRecord();
    onLogout();
}

// The box comes last, so that it stands on the login screen.
void logOutTelling(const ServerWord& word) {
    logOut();
    MessageBoxUILayer::ShowMessage(
        {.text = word.text.empty() ? PlayerModel::GetInstance().getTips("MultiLogin") : word.text,
         .forced = true});
}

// Nothing of his is forgotten, so that the touch that closes the box leads him in again.
void logInAgain(const ServerWord& word) {
    logInAnew(OrvoPlatform::None);
    MessageBoxUILayer::ShowMessage(
        {.text = word.text,
         .answer = [](int) { switchMainScene(MAIN_SCENE_LOGIN, {.byItself = true}); },
         .forced = true});
}

// The player only changes the service, so his consent stays as it is.
template <OrvoPlatform service>
void changeTo() {
    MyUserDefault& options = MyUserDefault::sharedUserDefault();
    const bool agreed = options.getIsAgreeLoginPrivacy();
    clearLoginRecord();
    options.setIsAgreeLoginPrivacy(agreed);
    options.writeUserDefaultInfo();
    onLogout(service);
}

// The login screen hears it too, and goes on by itself. How the player has come stays known: the servers are told after
// the login.
void changeAccount(OrvoPlatform to) {
    if (!UIManager::GetInstance().GetUILayer(UI_TYPE_LOGIN_CHOOSE)) logInAnew(to);
}

void show(const ServerWord& word) {
    if (!word.text.empty()) return MessageBoxUILayer::ShowMessage(word.text);
    fault("notify data from server is empty");
}

void forbid(const ServerWord& seconds) {
    if (seconds.text.empty()) return show(seconds);
    const auto end = ZKGPlatform::ZKGDateTime::fromSecsSinceEpoch(std::atoll(seconds.text.c_str()));
    const std::string date =
        end.dateToString() + " " + end.timeToString(ZKGPlatform::ETimeFormat::HourToSecond);
    const std::string text = textOf("Center_Control_Forbid", {date});
    MessageBoxUILayer::ShowMessage(
        {.text = text.empty() ? date : text, .answer = [](int) { logOut(); }, .forced = true});
}

void reportQuit() {
    if (isPlayed(Play::Game)) UserReport::PostPLWReportEvent("NotifyOnNetworkDisconnectedQuit");
}

}  // namespace

GlobalEventListener::GlobalEventListener() {
    const auto act = [this](const auto& notice, auto call) {
        engine::notices().observe(this, notice, [name = notice.name, call](const auto&... carried) {
            note(std::string("account event ") + name);
            call(carried...);
        });
    };
    act(REQUEST_LOGOUT, logOutTelling);
    act(REQUEST_LOGOUT_BLOCK, logOutTelling);
    act(REQUEST_LOGIN_AGAIN, logInAgain);
    act(REQUEST_LOGOUT_DIRECT, logOut);
    act(REQUEST_LOGOUT_DIRECT_LRV_LOGIN, changeTo<OrvoPlatform::Lurvi>);
    act(REQUEST_LOGOUT_DIRECT_Zank_LOGIN, changeTo<OrvoPlatform::Zank>);
    act(NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK, changeAccount);
    act(NOTIFY_FROM_SERVER, show);
    act(NOTIFY_CENTER_CONTROL_FORBID, forbid);
    act(NOTIFY_ON_QUIT, reportQuit);
}

}  // namespace game
