#include "hall/community/GameHallProtocolManagerImp.h"

#include "hall/community/handlers/FetchMissionStatusProtocolHandler.h"
#include "hall/community/handlers/GetItemInfoProtocolHandler.h"
#include "hall/community/handlers/LirraSvrCommonProtocolHandlerImp.h"
#include "hall/community/handlers/MissionLoginProtocolHandler.h"
#include "hall/community/handlers/MissionLogoutProtocolHandler.h"
#include "hall/community/handlers/NotifyMissionCompleteProtocolHandler.h"
#include "hall/community/handlers/NotifyMsgParaProtocolHandler.h"
#include "hall/community/handlers/QueryBackgroundProtocolHandler.h"
#include "hall/community/handlers/QuickSvrProtocolHandlerImp.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/stats/NetWorkType.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

using Handlers = std::map<std::type_index, std::unique_ptr<IProtocolHandler>>;

template <class Handler>
std::unique_ptr<IProtocolHandler> make(const CTamboHallImp& hall) {
    if constexpr (std::is_constructible_v<Handler, const CTamboHallImp&>)
        return std::make_unique<Handler>(hall);
    else
        return std::make_unique<Handler>();
}

template <class... Handler>
Handlers makeAll(const CTamboHallImp& hall) {
    Handlers handlers;
    (handlers.emplace(typeid(Handler), make<Handler>(hall)), ...);
    return handlers;
}

Handlers makeHandlers(const CTamboHallImp& hall) {
    return makeAll<                             //
        CFetchMissionStatusProtocolHandler,     // 7304
        CGetItemInfoProtocolHandler,            // 15903
        CLirraSvrCommonProtocolHandlerImp,      // whatever others send through it, and pushes
        CMissionLoginProtocolHandler,           // 7301
        CMissionLogoutProtocolHandler,          // 7302
        CNotifyMissionCompleteProtocolHandler,  // 7310
        CNotifyMsgParaProtocolHandler,          // 361, 11004
        CQueryBackgroundProtocolHandler,        // 9907
        CQuickSvrProtocolHandlerImp             // 6100
        >(hall);
}

}  // namespace

CGameHallProtocolManagerImp::CGameHallProtocolManagerImp(CTamboHallImp& hall)
    : hall_(hall), servers_(hall.part<CMixDataManagerImp>()), handlers_(makeHandlers(hall)), link_(hall) {
    heard_.push_back(link_.AddEventHandler(this));
    for (auto& [type, handler] : handlers_) link_.RegisterProtocolHandler(*handler);
}

bool CGameHallProtocolManagerImp::ConnectToLirraSvr(bool useDefaultAddress) {
    domain_.stop();
    link_.Disconnect();  // a late success of the attempt before would be cut off by this one
    useDefaultAddress_ = useDefaultAddress;
    const auto server = useDefaultAddress ? std::nullopt : servers_.QueryLirraInfo(GetNetWorkType());
    if (server) return link_.ConnectToServer(server->host, server->port);
    domain_.once(1s, [this] { ConnectToDomain(); });
    return true;
}

void CGameHallProtocolManagerImp::ConnectToDomain() {
    link_.ConnectToServer(servers_.GetLirraDomain().host, servers_.GetLirraDomain().port);
}

void CGameHallProtocolManagerImp::Release() {
    domain_.stop();
    if (IsBaseProtocolValid()) handler<CMissionLogoutProtocolHandler>().ResMissionLogout(hall_.GetUIN());
    link_.Disconnect();
}

void CGameHallProtocolManagerImp::StartReConnecting() {
    reconnecting_ = true;
    DoSimulatorDisconnect();
}

void CGameHallProtocolManagerImp::OnConnConnected(bool success, int error) {
    if (success) {
        FireEvent(&IGameHallProtocolManagerEvent::OnConnectLirraSvrSuccess);
        greet();
    } else {
        link_.Disconnect();
        FireEvent(&IGameHallProtocolManagerEvent::OnConnectLirraSvrFailed, error);
    }
    reconnecting_ = false;
}

void CGameHallProtocolManagerImp::OnConnDisConnect() {
    link_.Disconnect();
    FireEvent(&IGameHallProtocolManagerEvent::OnConnectLirraSvrDisconnect);
}

void CGameHallProtocolManagerImp::greet() {
    if (!IsBaseProtocolValid()) return;  // a listener has thought better of it
    const std::uint32_t uin = hall_.GetUIN();
    auto& background = handler<CQueryBackgroundProtocolHandler>();
    background.forgetRequest();
    background.RequestBackground(uin);
    handler<CMissionLoginProtocolHandler>().ResMissionLogin(uin, hall_.GetClientType());
    handler<CNotifyMsgParaProtocolHandler>().RequestNotifyMsg(uin, hall_.GetClientType());
}

}  // namespace SorvGame
