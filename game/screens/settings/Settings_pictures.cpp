#include "engine/assets/Files.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/Settings.h"
#include "hall/logger/LogFiles.h"

namespace game {
namespace {

std::function<void()> after(std::initializer_list<const char*> taps) {
    return [taps = std::vector<const char*>(taps)] {
        openScreen(ways::Settings);
        for (const char* widget : taps) tap(widget);
    };
}

void openAs(LoginType type) {
    auto& accounts = LoginInfoManager::GetInstance();
    const LoginType own = accounts.getLoginType();
    accounts.setLoginType(type);
    openScreen(ways::Settings);
    accounts.setLoginType(own);
}

void openLogs(std::initializer_list<const char*> taps) {
    const std::string folder = ZKGLoggerSystem::LogFiles::folder();
    for (const char* name : {"2026-12-22_080012.log", "2026-12-22_193040.log", "2026-12-23_070155.log",
                             "2026-12-23_120000.log", "2026-12-23_140731.log"})
        engine::files().write(folder + name, "log");
    after({"Log"})();
    for (const char* widget : taps) tap(widget);
}

const Pictures kSettings = {
    "settings",
    {
        {"settings", opens(ways::Settings)},
        {"with a group", [] { openAs(LoginType::Lurvi); }},
        {"guest", [] { openAs(LoginType::Guest); }},
        {"log out", after({"ButtonLogout"})},
        {"about", after({"About"})},
        {"feedback", after({"Feedback"})},
        {"feedback, empty", after({"Feedback", "ButtonSend"})},
        {"end of the account", after({"Cancelled"})},
        {"rights", after({"PermissionSetting"})},
        {"known data", after({"PermissionSetting", "Btn_userInfo"})},
        {"logs", [] { openLogs({"Button"}); }},
        {"logs, none chosen", [] { openLogs({"BtnUpload"}); }},
        {"logs on their way",
         [] {
             openLogs({"Button", "BtnUpload", "ButtonClose"});
         }},
        {"real name", opens(ways::RealName)},
    },
};

}  // namespace
}  // namespace game
