/*
 * Takes orders pushed by the server, keeps one in order_ and shows it in a message box once the
 * player is in no game. A push goes through NotifyCenterControlMsg and Enque to Check, and the
 * box's answer leads to CarryOut. Until the order is answered or replaced, or the player changes,
 * each Check shows it again.
 */
#include "game/models/CenterControlManager.h"

#include <algorithm>

#include "game/log/Log.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Login.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"
#include "game/text/TextUtils.h"
#include "messages/community/AppStatusSvr.h"
#include "sdk/IOrvoCommonService.h"

namespace game {
namespace {

NOrvo::IOrvoCommonService* commonService() {
    auto* service = NOrvo::FindService<NOrvo::IOrvoCommonService>();
    if (!service) warn("CenterControlManager: no common service");
    return service;
}

bool isPlaying() {
    const auto& screens = UIManager::GetInstance();
    return screens.GetUILayer(UI_TYPE_GAME_CONTROLLER) || screens.GetUILayer(UI_TYPE_FANFAN_GAME);
}

// Where a page stands. The rest of its description, and what follows the "?", may be the player's secret.
std::string_view addressOf(std::string_view page) {
    // Without "http" find gives npos, which min turns into the length, so the result is empty
    // instead of undefined behaviour.
    page.remove_prefix(std::min(page.find("http"), page.size()));
    return page.substr(0, page.find_first_of("?#\""));
}

const char* textOf(const AppStatusSvr::CCenterControlNotifyPara& push) {
    switch (push.iMsgType) {
        case CenterControlManager::Remind:
            return push.stMsgDetail.stRemind.szZkMsg;
        case CenterControlManager::Forbid:
            return push.stMsgDetail.stForbid.szZkMsg;
        case CenterControlManager::Verify:
            return push.stMsgDetail.stVerify.szZkJsonStr;
        default:
            return "";
    }
}

}  // namespace

CenterControlManager::CenterControlManager() {
    // An order is meant for one player and must not greet the next.
    engine::notices().observe(this, NOTIFY_ON_PLAYER_CHANGED, [this] { order_ = {}; });
}

std::span<const CenterControlManager::Route> CenterControlManager::routes() {
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_CENTER_CONTROL, &CenterControlManager::NotifyCenterControlMsg>};
    return kRoutes;
}

void CenterControlManager::NotifyCenterControlMsg(const AppStatusSvr::CCenterControlNotifyPara& push) {
    Enque(push.iMsgType, push.szTraceId, Utils::URLDecode(textOf(push)));
}

void CenterControlManager::Enque(int type, std::string traceId, std::string message) {
    // A waiting Forbid or Verify gives way only to another of these; a Remind that comes meanwhile
    // is dropped. Unknown types are dropped too.
    const bool waits = order_.type == Forbid || order_.type == Verify;
    if (type == Forbid || type == Verify || (type == Remind && !waits))
        order_ = {type, std::move(traceId), std::move(message)};
    if (!isPlaying()) Check();
}

void CenterControlManager::Check() {
    if (order_.type == None) return;
    const std::string text = order_.type == Verify ? textOf("Center_Control_Verify") : order_.message;
    // The box may come back many times, but an order is logged and reported once.
    if (!std::exchange(order_.reported, true)) {
        note("CenterControlManager Check currentType = " + std::to_string(order_.type) +
             ", currentTraceId = " + order_.traceId + ", currentMsg = " + text);
        if (auto* service = commonService()) service->ReportTraceId(order_.traceId);
    }
    MessageBoxUILayer::Withdraw(this);  // an order that this one has replaced
    // The box keeps its own copy of the order, because order_ may hold another by the time he
    // answers.
    MessageBoxUILayer::ShowMessage({.text = text,
                                    .answer = {this, [this, order = order_](int) { CarryOut(order); }},
                                    .forced = order_.type != Remind});
}

void CenterControlManager::CarryOut(const Order& order) {
    // Cleared only if no newer order has taken its place. The type and message below come from the
    // box's copy and outlive this.
    if (order_.traceId == order.traceId) order_ = {};
    if (order.type == Forbid) engine::notices().post(REQUEST_LOGOUT_DIRECT);
    if (order.type != Verify) return;
    note("CenterControlManager opens " + std::string(addressOf(order.message)));
    if (auto* service = commonService()) service->OpenWebViewWithJson(order.message);
}

}  // namespace game
