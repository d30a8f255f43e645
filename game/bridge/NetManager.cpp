#include "game/bridge/NetManager.h"

#include <algorithm>

#include "engine/base/Single.h"
#include "engine/loop/Clock.h"
#include "engine/loop/Ticker.h"
#include "game/bridge/Deliver.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/Report.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/bridge/hall/HallBridge.h"
#include "game/notices/Notices.h"
#include "game/playing/Playing.h"
#include "game/shell/models/CXModelBase.h"
#include "game/text/TextUtils.h"
#include "hall/core/TamboHall.h"
#include "hall/log/Log.h"
#include "messages/community/AppStatus.h"
#include "messages/community/Pellor.h"
#include "messages/runtime/Exchange.h"
#include "sdk/Orvo.h"

namespace game {
namespace {

std::unique_ptr<NetManager>& gateway() {
    return engine::single<std::unique_ptr<NetManager>>();
}

// A move at the table. The server answers it at once.
bool isMove(std::span<const std::uint8_t> command) {
    constexpr std::uint8_t kMoves[] = {17, 56, 57};  // the last two in the flip variant
    const auto* message = recordOf<TCMD_SEND_GAME_MSG>(command);
    return message && std::ranges::count(kMoves, message->abyData[0]) != 0;
}

}  // namespace

NetManager& NetManager::sharedNetManager() {
    if (!gateway()) gateway() = std::make_unique<NetManager>();
    return *gateway();
}

void NetManager::Finalize() {
    gateway().reset();
}

NetManager::NetManager() = default;
NetManager::~NetManager() = default;

void NetManager::Initialize(std::int32_t gameId) {
    hall_ = std::make_unique<HallBridge>([this](TamboHallCallbackID id, std::span<std::uint8_t> record) {
        OnZelSDKMessageCallBack(id, record);
    });
    OnSendMessage(CS_TAMBOHALL_INIT, TCMD_INIT{gameId});
    OnSendMessage(CS_TAMBOHALL_RESET);
    obase_target_unity_enable_ui_update();
    engine::ticker().every(this, "UpdateDelegate", 1, [this](float) { hall_->UpdateTimer(); });
    engine::ticker().every(this, "UpdateZelsdk", 0, [this](float) { UpdateZelsdk(); });
}

void NetManager::UpdateZelsdk() {
    hall_->UpdateFrame();
    obase_target_unity_update();
}

// --- requests and answers

void NetManager::OnSendMessage(TamboHallRequestID id, std::span<const std::uint8_t> command) {
    if (!hall_) return;
    if (id == CS_TAMBOHALL_GAME_MSG && watch_.sent && isMove(command))
        watch_.sent(id, SC_TAMBOHALL_GAME_MSG, 3);
    hall_->OnZelSDKMessage(id, command);
}

bool NetManager::SubscribeMessage(TamboHallCallbackID id, CXModelBase* model) {
    return subscribers_.emplace(id, model).second;
}

void NetManager::UnSubscribeAllMessage(CXModelBase* model) {
    std::erase_if(subscribers_, [model](const auto& entry) { return entry.second == model; });
}

struct NetManager::Handler {
    TamboHallCallbackID id;
    bool (*handle)(NetManager& net, std::span<const std::uint8_t> record);
};

const NetManager::Handler NetManager::kHandlers[] = {
    {SC_TAMBOHALL_PLAYER_INFO, deliver<&NetManager::OnGetCGIInfo>},
    {SC_TAMBOHALL_NETWORK_CHANGED, deliver<&NetManager::OnNetworkChanged>},
    {SC_TAMBOHALL_PING, deliver<&NetManager::OnNotifyPing>},
    {SC_TAMBOHALL_DISCONNECTED, deliver<&NetManager::OnServerDisconnected>},
    {SC_TAMBOHALL_LIRRA_CONNECTED, deliver<&NetManager::OnServerConnected>},
    {SC_TAMBOHALL_ONLINE_PLAYER_NUM, deliver<&NetManager::OnQueryOnlinePlayerNum>},
    {SC_TAMBOHALL_CLIENT_COMMAND, deliver<&NetManager::OnNotifyClientCommand>},
};

void NetManager::OnZelSDKMessageCallBack(TamboHallCallbackID id, std::span<std::uint8_t> record) {
    if (const auto subscriber = subscribers_.find(id); subscriber != subscribers_.end())
        subscriber->second->OnCommandDataRecv(id, record);
    if (watch_.came) watch_.came(id);
    const auto* own = std::ranges::find(kHandlers, id, &Handler::id);
    if (own != std::end(kHandlers)) own->handle(*this, record);
}

// --- the app leaves the foreground and comes back

void NetManager::enterBackground() {
    OnSendMessage(CS_TAMBOHALL_ENTER_BACKGROUND);
    leftAt_ = engine::wallClock().milliseconds();
}

void NetManager::enterForeground() {
    constexpr std::int64_t kLongestWait = 20'000;
    OnSendMessage(CS_TAMBOHALL_ENTER_FOREGROUND);
    const std::int64_t away = engine::wallClock().milliseconds() - leftAt_;
    const bool isLong = away > kLongestWait || away < 0;  // the clock was set back
    if (isLong && isPlayed(Play::Game)) {
        report(isPlayed(Play::FlipVariant) ? NotifyOnNetworkDisconnectedHomeFanfan
                                           : NotifyOnNetworkDisconnectedHomeSiguo);
        OnSendMessage(CS_TAMBOHALL_RECONNECT_MAINSVR);
    }
    OnSendMessage(CS_TAMBOHALL_SERVER_TIME);
}

// --- the gateway's own handlers

void NetManager::OnGetCGIInfo() {
    OnSendMessage(CS_TAMBOHALL_QUERY_PERSONAL_INFO,
                  TCMD_QUERY_PERSONAL_INFO{.dwUin = SorvGame::GetTamboHallInstance().GetUIN(),
                                           .llQueryFlag = LogicSvc_PersonalInfo::BIT_FLAG_QUERY_FACE_NICK});
}

void NetManager::OnNetworkChanged(const TCMD_NETWORK_CHANGED& change) {
    networkType_ = change.iNewType;
}

void NetManager::OnNotifyPing(const TCMD_PING& ping) {
    engine::notices().post(NOTIFY_PING, ping.iMilliseconds);
}

void NetManager::OnServerDisconnected() {
    engine::notices().post(NOTIFY_ONDISCONNECTINCHOOSEPLAYSCENE);
    if (disconnects_++ == 0) report(NotifyOnNetworkDisconnectedOutGame);
}

void NetManager::OnServerConnected() {
    engine::notices().post(NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE);
    report(std::exchange(disconnects_, 0) == 1 ? NotifyOnNetworkReconnectNormal
                                               : NotifyOnNetworkReconnectTwice);
}

void NetManager::OnQueryOnlinePlayerNum(const Pellor::CRspGetSceneOnlinePara& numbers) {
    for (std::size_t i = 0; i < numbers.list_OnlineTypeID().size(); ++i)
        engine::notices().post(NOTIFY_UPDATE_ONLINENUM, {numbers.OnlineTypeID[i], numbers.PlayerNum[i]});
}

void NetManager::OnNotifyClientCommand(const AppStatus::CNotifyClientExeCommond& command) {
    constexpr std::uint8_t kUtf8 = 1, kGB2312 = 2;
    constexpr std::int32_t kLogOut[] = {100, 101}, kForbidden = 10400, kBlocked = 10300;
    const auto order = gemlo_pdx::readPush<AppStatus::TReLoginSpecInfo>(command.bytes_szSpecInfo());
    if (!order) return;

    const std::string_view raw = order->text_szErrMsg();
    std::string text;
    if (order->bErrMsgCodeFormat == kUtf8) text = raw;
    if (order->bErrMsgCodeFormat == kGB2312) text = Utils::GB2312ToUTF_8(raw);

    const bool logsOut = std::ranges::count(kLogOut, command.iFirstLvlCmd) > 0;
    engine::notices().post(!logsOut                             ? NOTIFY_FROM_SERVER
                           : order->iFirstErrCode == kForbidden ? NOTIFY_CENTER_CONTROL_FORBID
                           : order->iFirstErrCode == kBlocked   ? REQUEST_LOGOUT_BLOCK
                                                                : REQUEST_LOGOUT,
                           text);
}

}  // namespace game
