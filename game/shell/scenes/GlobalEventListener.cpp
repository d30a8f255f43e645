/*
 * Turns account notices into logouts, message boxes or log lines. The constructor pairs each
 * notice with a small function, and every logout among them runs clearLoginRecord and then
 * onLogout, which logs the client out and builds a new login scene. The consent lives in
 * MyUserDefault, so a change of service has to carry it past the clearing by hand.
 */
#include "game/shell/scenes/GlobalEventListener.h"

#include <cstdlib>

#include "game/notices/Notices.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/client/Client.h"
#include "game/shell/scenes/MainController.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"
#include "hall/log/Log.h"
#include "hall/platform/time/ZKGDateTime.h"
#include "sdk/IOrvoAccountService.h"

namespace game {
namespace {

using OBase::OrvoPlatform;

// The record goes first: the scene that onLogout builds asks to log in the stored account as soon
// as it has entered.
void logOut() {
    GlobalEventListener::clearLoginRecord();
    GlobalEventListener::onLogout();
}

// The box comes last, so that it stands on the login screen.
void logOutTelling(const std::string& text) {
    logOut();
    MessageBoxUILayer::ShowMessage(text.empty() ? client().tip("MultiLogin") : text);
}

// The player only changes the service, so his consent stays as it is.
template <OrvoPlatform service>
void changeTo() {
    MyUserDefault& options = MyUserDefault::sharedUserDefault();
    // Read before clearLoginRecord, which sets it to false and saves that; the value found here is
    // then put back and saved again.
    const bool agreed = options.getIsAgreeLoginPrivacy();
    GlobalEventListener::clearLoginRecord();
    options.setIsAgreeLoginPrivacy(agreed);
    options.writeUserDefaultInfo();
    GlobalEventListener::onLogout(service);
}

void show(const std::string& text) {
    if (!text.empty()) return MessageBoxUILayer::ShowMessage(text);
    hall::log(hall::LogLevel::Error, "Zozuv", "notify data from server is empty");
}

void forbid(const std::string& seconds) {
    // Empty seconds end in the log line of show: no box, and no logout.
    if (seconds.empty()) return show(seconds);
    const auto end = ZKGPlatform::ZKGDateTime::fromSecsSinceEpoch(std::atoll(seconds.c_str()));
    const std::string date =
        end.dateToString() + " " + end.timeToString(ZKGPlatform::ETimeFormat::HourToSecond);
    const std::string text = textOf("Center_Control_Forbid", {date});
    MessageBoxUILayer::ShowMessage(text.empty() ? date : text, false, [](int button) {
        // The logout waits for the OK button; until then he stays where he is.
        if (button == MessageBoxUILayer::kOk) logOut();
    });
}

}  // namespace

GlobalEventListener::GlobalEventListener() {
    // The name and the function are copied into the observer; text is an empty pack for notices
    // that carry nothing, so logOut and changeTo fit the same wrapper.
    const auto act = [this](const auto& notice, auto call) {
        engine::notices().observe(this, notice, [name = notice.name, call](const auto&... text) {
            hall::log(hall::LogLevel::Info, "Zozuv", std::string("account event ") + name);
            call(text...);
        });
    };
    act(REQUEST_LOGOUT, logOutTelling);
    act(REQUEST_LOGOUT_BLOCK, logOutTelling);
    act(REQUEST_LOGOUT_DIRECT, logOut);
    act(REQUEST_LOGOUT_DIRECT_LRV_LOGIN, changeTo<OrvoPlatform::Lurvi>);
    act(REQUEST_LOGOUT_DIRECT_Zank_LOGIN, changeTo<OrvoPlatform::Zank>);
    act(NOTIFY_FROM_SERVER, show);
    act(NOTIFY_CENTER_CONTROL_FORBID, forbid);
}

void GlobalEventListener::clearLoginRecord() {
    MyUserDefault& options = MyUserDefault::sharedUserDefault();
    options.setIsAgreeLoginPrivacy(false);
    options.writeUserDefaultInfo();
    // The consent is saved by now, so without the service only the account's own logout is left
    // out, and the callers go on.
    if (auto* accounts = NOrvo::FindService<NOrvo::IOrvoAccountService>()) return accounts->Logout();
    hall::log(hall::LogLevel::Error, "Zozuv", "GetAccountService Error");
}

void GlobalEventListener::onLogout(OrvoPlatform next) {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    client().logOut();
    MainController& controller = switchMainScene(MAIN_SCENE_LOGIN);
    if (next != OrvoPlatform::None) controller.DelayLogin(next);
}

}  // namespace game
