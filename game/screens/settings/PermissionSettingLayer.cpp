#include "game/screens/settings/PermissionSettingLayer.h"

#include <json/writer.h>

#include "engine/assets/DictFile.h"
#include "engine/ui/Ui.h"
#include "game/bridge/WebPages.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/device/DeviceUtils.h"
#include "game/notices/App.h"
#include "game/screens/settings/UserInfoManagerLayer.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/widgets/Once.h"
#include "host/Host.h"

namespace game {
namespace {

constexpr std::string_view kActivity = "com/varnok/kwpt/PembaZIVO/ActivityMain";

constexpr struct {
    const char *row, *permission;
} kPermissions[] = {
    {"Node_read_permission", "android.permission.READ_EXTERNAL_STORAGE"},
    {"Node_write_permission", "android.permission.WRITE_EXTERNAL_STORAGE"},
    {"Node_phone_permission", "android.permission.READ_PHONE_STATE"},
};

void openAppSystemSetting() {
    host::call(kActivity, "openAppSystemSetting");
}

auto explains(const char* tab) {
    return [tab] { openPage("permissions", {{"tab", tab}}); };
}

bool isLurvi() {
    return LoginInfoManager::GetInstance().getLoginType() == LoginType::Lurvi;
}

void onCheckUserInfoClick() {
    openPage("personalInformation", {{"login_type", "plsdk"},
                                     {"system_id", "1"},
                                     {"plat_id", isLurvi() ? "2" : "1"},
                                     {"role_id", std::to_string(LoginInfoManager::GetInstance().getUin())}});
}

// The advertisers' page learns which account it is about, and nobody on the way to it. Its address is another one each time.
void onAdsInfoClick() {
    const auto& accounts = LoginInfoManager::GetInstance();
    const std::string service = isLurvi() ? "lrv" : "zank";
    Json::Value account;
    account[service + "openid"] = accounts.getOpenID();
    account[service + "appid"] = accounts.getAppid();
    Json::StreamWriterBuilder compact;
    compact["indentation"] = "";

    const engine::Value settings = engine::DictFile::read("config/pages.plist");
    const std::string info = Utils::EncryptLoginInfo(Json::writeString(compact, account),
                                                     settings["adsLabel"].text(), settings["adsKey"].text());
    if (!info.empty()) openPage("adsChoice", {{"info", info}});
}

}  // namespace

PermissionSettingLayer::PermissionSettingLayer()
    : AbstractLayer(
          {.type = UI_TYPE_PERMISSION_SETTING, .popUp = true},
          {.layout = "MainUI/PermissionSettingLayer.csb",
           .widgets = {{"Node_read_permission/Btn_web", explains("Album")},
                       {"Node_write_permission/Btn_open", &openAppSystemSetting},
                       {"Node_write_permission/Btn_web", explains("Storage")},
                       {"Node_phone_permission/Btn_open", &openAppSystemSetting},
                       {"Node_phone_permission/Btn_web", explains("Nub")},
                       {"Btn_userInfo", &PermissionSettingLayer::onUserInfoClick},
                       {"Btn_userInfo_check", &onCheckUserInfoClick},
                       {"Btn_Ads", once(&onAdsInfoClick)},
                       {"Btn_Close", &PermissionSettingLayer::onCloseClicked}},
           .notices = {{NOTIFY_ONCLIENTONLINE, &PermissionSettingLayer::OnClientEnterForeGround}}}) {}

// He may have been in the phone's settings.
void PermissionSettingLayer::OnClientEnterForeGround() {
    for (const auto& [row, permission] : kPermissions) {
        const auto answer = host::call<std::string>(kActivity, "checkPremissionState", permission);
        if (!answer) continue;
        engine::Node* button = FindChildNode(std::string(row) + "/Btn_open");
        const bool granted = answer == "YES";
        engine::setEnabled(button, !granted);
        engine::show(FindChildNode(button, "Text_state1"), !granted);
        engine::show(FindChildNode(button, "Text_state2"), granted);
    }
}

void PermissionSettingLayer::onUserInfoClick() {
    Hide();
    openScreen<UserInfoManagerLayer>();
}

}  // namespace game
