#include "game/shell/scenes/GlobalEventListener.h"

#include <cstdlib>

#include "engine/loop/Signals.h"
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
void changeTo(const std::string&) {
    MyUserDefault& options = MyUserDefault::sharedUserDefault();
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
    if (seconds.empty()) return show(seconds);
    const auto end = ZKGPlatform::ZKGDateTime::fromSecsSinceEpoch(std::atoll(seconds.c_str()));
    const std::string date =
        end.dateToString() + " " + end.timeToString(ZKGPlatform::ETimeFormat::HourToSecond);
    const std::string text = textOf("Center_Control_Forbid", {date});
    MessageBoxUILayer::ShowMessage(text.empty() ? date : text, false, [](int button) {
        if (button == MessageBoxUILayer::kOk) logOut();
    });
}

constexpr struct {
    const char* event;
    void (*act)(const std::string& text);
} kEvents[] = {
    {"REQUEST_LOGOUT", logOutTelling},
    {"REQUEST_LOGOUT_BLOCK", logOutTelling},
    {"REQUEST_LOGOUT_DIRECT", [](const std::string&) { logOut(); }},
    {"REQUEST_LOGOUT_DIRECT_LRV_LOGIN", changeTo<OrvoPlatform::Lurvi>},
    {"REQUEST_LOGOUT_DIRECT_Zank_LOGIN", changeTo<OrvoPlatform::Zank>},
    {"NOTIFY_FROM_SERVER", show},
    {"NOTIFY_CENTER_CONTROL_FORBID", forbid},
};

}  // namespace

GlobalEventListener::GlobalEventListener() {
    for (const auto& [event, act] : kEvents) {
        engine::signals().listen(event, [event, act](const std::any& payload) {
            hall::log(hall::LogLevel::Info, "Zozuv", std::string("account event ") + event);
            const auto* text = std::any_cast<std::string>(&payload);
            act(text ? *text : "");
        });
    }
}

GlobalEventListener::~GlobalEventListener() {
    for (const auto& row : kEvents) engine::signals().removeAll(row.event);
}

void GlobalEventListener::clearLoginRecord() {
    MyUserDefault& options = MyUserDefault::sharedUserDefault();
    options.setIsAgreeLoginPrivacy(false);
    options.writeUserDefaultInfo();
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
