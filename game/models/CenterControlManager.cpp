#include "game/models/CenterControlManager.h"

#include "engine/loop/Notices.h"
#include "engine/loop/Signals.h"
#include "game/models/player/PlayerModel.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/text/StringParser.h"
#include "hall/log/Log.h"
#include "sdk/IOrvoCommonService.h"

namespace game {
namespace {

NOrvo::IOrvoCommonService* commonService() {
    auto* service = NOrvo::FindService<NOrvo::IOrvoCommonService>();
    if (!service) hall::log(hall::LogLevel::Warning, "Zozuv", "CenterControlManager: no common service");
    return service;
}

bool isPlaying() {
    const auto& screens = UIManager::GetInstance();
    return screens.GetUILayer(UI_TYPE_GAME_CONTROLLER) || screens.GetUILayer(UI_TYPE_FANFAN_GAME);
}

}  // namespace

CenterControlManager::CenterControlManager() {
    engine::notices().observe(this, kPlayerChanged, [this](auto&) { order_ = {}; });
}

void CenterControlManager::Enque(int type, std::string traceId, std::string message) {
    const bool waits = order_.type == Forbid || order_.type == Verify;
    if (type == Forbid || type == Verify || (type == Remind && !waits))
        order_ = {type, std::move(traceId), std::move(message)};
    if (!isPlaying() && UIManager::GetInstance().GetMainController()) Check();
}

void CenterControlManager::Check() {
    if (order_.type == None) return;
    if (!std::exchange(order_.reported, true)) {
        hall::log(hall::LogLevel::Info, "Zozuv",
                  "CenterControlManager Check currentType = " + std::to_string(order_.type) +
                      ", currentTraceId = " + order_.traceId);
        if (auto* service = commonService()) service->ReportTraceId(order_.traceId);
    }
    const std::string text = order_.type == Verify ? textOf("Center_Control_Verify") : order_.message;
    MessageBoxUILayer::ShowMessage(text, false, [this, order = order_](int) { CarryOut(order); });
}

void CenterControlManager::CarryOut(const Order& order) {
    if (order_.traceId == order.traceId) order_ = {};
    if (order.type == Forbid) engine::signals().raise("REQUEST_LOGOUT_DIRECT");
    if (order.type != Verify) return;
    if (auto* service = commonService()) service->OpenWebViewWithJson(order.message);
}

}  // namespace game
