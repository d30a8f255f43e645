#include "game/bridge/account/QuickLogin.h"

#include <algorithm>
#include <charconv>

#include "engine/loop/MainQueue.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/log/Log.h"
#include "game/notices/Login.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/text/StringParser.h"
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

std::optional<Invitation> invitationIn(std::string_view text) {
    Invitation it;
    const bool whole = take(text, it.inviter, "x") && take(text, it.room, "x") && take(text, it.scene, "x") &&
                       take(text, it.server, "") && text.empty();
    return whole ? std::optional(it) : std::nullopt;
}

bool isOtherAccount(const _tagWakeupInfo& info) {
    const auto mine = AccountLogin::GetRecord();
    return mine && (mine->platform != info.Platform || (!info.OpenId.empty() && mine->openid != info.OpenId));
}

// For the log, which may leave the phone: what came, without the values, as a service puts tokens among them.
std::string reasonOf(const _tagWakeupInfo& info) {
    std::string text = "Platform=" + std::to_string(int(info.Platform)) +
                       "&State=" + std::to_string(info.State) + "&ExtInfo=";
    for (const NOrvo::_tagOrvoKVPair& pair : info.ExtInfo) text += pair.key + ",";
    return text;
}

}  // namespace

// The service calls on a thread of its own.
QuickLogin::QuickLogin() {
    auto& service = NOrvo::IOrvoQuickLoginService::GetInstance();
    service.SetWakeupCallback([&service, self = engine::Weak<QuickLogin>(this)] {
        engine::mainQueue().post(self, [info = service.GetWakeupInfo()](QuickLogin& me) {
            info ? me.DoOrvoQuickLoginCallback(*info) : note("QuickLogin woken without a word of why");
        });
    });
}

void QuickLogin::DoOrvoQuickLoginCallback(const _tagWakeupInfo& info) {
    note("QuickLogin woken: " + reasonOf(info));
    wakeUp_.platform = info.Platform;
    wakeUp_.openid = info.OpenId;
    wakeUp_.pending = true;
    std::optional<Invitation> invitation;
    if (info.Platform == OrvoPlatform::Lurvi) {
        wakeUp_.kinds |= WakeUp::Lurvi;
        invitation = invitationIn(info.MessageExt);
    } else if (info.Platform == OrvoPlatform::Zank) {
        wakeUp_.kinds |= WakeUp::Zank;
        invitation = invitationIn(GetWakeInfoValue(info, "gamedata"));
    } else {
        wakeUp_.kinds = 0;
    }
    if (invitation) invitation_ = invitation;
    if (!info.OpenId.empty() && info.MessageExt == "LRV_DaduViduvi")
        wakeUp_.kinds |= WakeUp::LurviCentre;
    else if (GetWakeInfoValue(info, "launchfrom") == "zk_daduviduvi")
        wakeUp_.kinds |= WakeUp::ZankCentre;
    note("QuickLogin kinds " + std::to_string(wakeUp_.kinds));

    if (isOtherAccount(info)) return askToChangeAccount(info.Platform);
    if (wakeUp_.kinds & (WakeUp::Zank | WakeUp::Lurvi))
        engine::notices().post(NOTIFY_ON_WAKEUP, info.Platform);
}

void QuickLogin::askToChangeAccount(OrvoPlatform to) {
    const char* text = to == OrvoPlatform::Lurvi ? "DiffAccountTipsLRV" : "DiffAccountTipsZank";
    const auto answer = [to](int button) {
        if (button != MessageBoxUILayer::kOk) {
            GetInstance().takeInvitation();
            return engine::notices().post(NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_CANCEL);
        }
        GetInstance().answer();
        engine::notices().post(NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK, to);
    };
    MessageBoxUILayer::ShowMessage(
        {.text = textOf(text), .cancel = textOf("cancelText"), .answer = {&GetInstance(), answer}});
}

}  // namespace game
