#include "game/bridge/account/QuickLogin.h"

#include <algorithm>
#include <charconv>

#include "engine/loop/MainQueue.h"
#include "game/notices/Notices.h"
#include "game/shell/scenes/GlobalEventListener.h"
#include "game/shell/scenes/MainController.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/text/StringParser.h"
#include "hall/core/InviteData.h"
#include "hall/log/Log.h"
#include "sdk/IOrvoAccountService.h"
#include "sdk/IOrvoQuickLoginService.h"

namespace game {
namespace {

using NOrvo::_tagWakeupInfo;
using OBase::OrvoPlatform;

std::string GetWakeInfoValue(const _tagWakeupInfo& info, std::string_view key) {
    const auto pair = std::ranges::find(info.ExtInfo, key, &NOrvo::_tagOrvoKVPair::key);
    return pair == info.ExtInfo.end() ? "" : pair->value;
}

// The next number of "10001x3x10087x7", up to `end`. What is no number of its width spoils the whole text.
template <class Number>
bool take(std::string_view& text, Number& number, std::string_view end) {
    const auto [rest, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc()) return false;
    text.remove_prefix(rest - text.data());
    if (!text.starts_with(end)) return false;
    text.remove_prefix(end.size());
    return true;
}

void takeInvitation(std::string_view text) {
    std::uint32_t inviter = 0, scene = 0;
    std::uint16_t room = 0, server = 0;
    if (!take(text, inviter, "x") || !take(text, room, "x") || !take(text, scene, "x") ||
        !take(text, server, "") || !text.empty())
        return;
    auto& invitation = SorvGame::GetInviteData();
    invitation.m_bInvitePending = true;
    invitation.pendingInviterUin = inviter;
    invitation.pendingRoomId = room;
    invitation.pendingSceneId = scene;
    invitation.pendingServerId = server;
}

LoginScreen* loginScreen() {
    auto* controller = UIManager::GetInstance().GetMainController();
    return controller ? controller->GetLoginScreen() : nullptr;
}

bool isOtherAccount(const _tagWakeupInfo& info) {
    auto* accounts = NOrvo::FindService<NOrvo::IOrvoAccountService>();
    const auto mine = accounts ? accounts->GetRecord() : std::nullopt;
    if (!mine) return false;
    return mine->platform != info.Platform ||
           (!mine->openid.empty() && !info.OpenId.empty() && mine->openid != info.OpenId);
}

void changeAccount(OrvoPlatform platform) {
    engine::notices().post(NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK);
    if (loginScreen()) return;  // it has heard it
    GlobalEventListener::onLogout(platform);
    UIManager::GetInstance().GetMainController()->m_bAutoLoginAllowed = false;
}

}  // namespace

// The service calls on a thread of its own.
QuickLogin::QuickLogin() {
    auto& service = NOrvo::IOrvoQuickLoginService::GetInstance();
    service.SetWakeupCallback([&service, self = engine::Weak<QuickLogin>(this)] {
        engine::mainQueue().post(self, [info = service.GetWakeupInfo()](QuickLogin& me) {
            if (info) me.DoOrvoQuickLoginCallback(*info);
        });
    });
}

QuickLogin::~QuickLogin() {
    NOrvo::IOrvoQuickLoginService::GetInstance().SetWakeupCallback({});
}

void QuickLogin::DoOrvoQuickLoginCallback(const _tagWakeupInfo& info) {
    using WakeUp = Client::WakeUp;
    wakeUp_.platform = info.Platform;
    wakeUp_.openid = info.OpenId;
    wakeUp_.pending = true;
    if (info.Platform == OrvoPlatform::Lurvi) {
        wakeUp_.kinds |= WakeUp::Lurvi;
        takeInvitation(info.MessageExt);
    } else if (info.Platform == OrvoPlatform::Zank) {
        wakeUp_.kinds |= WakeUp::Zank;
        takeInvitation(GetWakeInfoValue(info, "gamedata"));
    } else {
        wakeUp_.kinds = 0;
    }
    if (!info.OpenId.empty() && info.MessageExt == "LRV_DaduViduvi")
        wakeUp_.kinds |= WakeUp::LurviCentre;
    else if (GetWakeInfoValue(info, "launchfrom") == "zk_daduviduvi")
        wakeUp_.kinds |= WakeUp::ZankCentre;
    hall::log(hall::LogLevel::Info, "Zozuv", "woken, kinds " + std::to_string(wakeUp_.kinds));

    if (isOtherAccount(info)) return askToChangeAccount(info.Platform);
    auto* screen = loginScreen();
    if (screen && wakeUp_.kinds & (WakeUp::Zank | WakeUp::Lurvi)) screen->DelayLogin(info.Platform);
}

void QuickLogin::askToChangeAccount(OrvoPlatform to) {
    const char* text = to == OrvoPlatform::Lurvi ? "DiffAccountTipsLRV" : "DiffAccountTipsZank";
    MessageBoxUILayer::ShowMessage(textOf(text), true, [to](int button) {
        if (button == MessageBoxUILayer::kOk) return changeAccount(to);
        engine::notices().post(NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_CANCEL);
    });
}

}  // namespace game
