// The game's one way to the network. Models and screens ask here, with a number and perhaps a record, and the model that
// has subscribed to the answer gets it:
//
//     auto& net = NetManager::sharedNetManager();
//     net.OnSendMessage(CS_TAMBOHALL_SERVER_TIME);
//     net.OnSendMessage(CS_TAMBOHALL_ENTER_GAME, TCMD_ENTER_GAME{.dwSceneID = scene});
//
//     void TimeModel::Init() { net.SubscribeMessage(SC_TAMBOHALL_SERVER_TIME, this); }
//     void TimeModel::OnCommandDataRecv(int id, std::span<const std::uint8_t> data) {
//         if (auto* time = recordOf<AppStatusSvr::CRspGetServerTime>(data)) ...
//     }
//
// Where things are:
//   TamboHallIds.h   all numbers, with their records
//   HallRecords.h    records of login, rooms and tables
//   community/       requests to the community server and its answers
//   hall/            between the hall and these numbers
//   account/         from an account of a messaging service to a login
//   room/            who is at the table
//   ZelSDK.h         the hall for a host that brings a game of its own
//
// Everything happens on the main thread. An answer may arrive before the request returns, and who gets it may ask again
// at once.
#pragma once

#include <functional>
#include <map>
#include <memory>

#include "engine/base/Ref.h"
#include "game/bridge/TamboHallIds.h"
#include "game/bridge/community/Record.h"

namespace AppStatus {
struct CNotifyClientExeCommond;
}
namespace Pellor {
struct CRspGetSceneOnlinePara;
}

namespace game {

class CXModelBase;
class HallBridge;
struct TCMD_NETWORK_CHANGED;
struct TCMD_PING;

class NetManager : public engine::Ref {
public:
    static NetManager& sharedNetManager();
    static void Finalize();  // and the hall ends

    NetManager();
    ~NetManager() override;

    void Initialize(std::int32_t gameId = 87);  // starts the hall; before that nothing leaves

    // --- Requests
    void OnSendMessage(TamboHallRequestID id, std::span<const std::uint8_t> command = {});
    template <class Command>
    void OnSendMessage(TamboHallRequestID id, const Command& command) {
        OnSendMessage(id, bytesOf(command));
    }

    // --- Answers. Each has one subscriber: the first stays, and later ones are told false.
    bool SubscribeMessage(TamboHallCallbackID id, CXModelBase* model);
    void UnSubscribeAllMessage(CXModelBase* model);

    // Whoever watches the network hears of each request that needs an answer within some seconds, and of all answers.
    struct Watch {
        std::function<void(TamboHallRequestID request, TamboHallCallbackID answer, int seconds)> sent{};
        std::function<void(TamboHallCallbackID answer)> came{};
    };
    void SetWatch(Watch watch) { watch_ = std::move(watch); }

    // --- The app leaves the foreground and comes back
    void enterBackground();
    void enterForeground();

    int GetNetworkType() const { return networkType_; }  // TCMD_NETWORK_CHANGED tells how they are counted

private:
    void OnZelSDKMessageCallBack(TamboHallCallbackID id, std::span<std::uint8_t> record);
    void UpdateZelsdk();

    // --- what it does itself with an answer, after the model that has subscribed
    void OnGetCGIInfo();
    void OnNetworkChanged(const TCMD_NETWORK_CHANGED& change);
    void OnNotifyPing(const TCMD_PING& ping);
    void OnServerDisconnected();
    void OnServerConnected();
    void OnQueryOnlinePlayerNum(const Pellor::CRspGetSceneOnlinePara& numbers);
    void OnNotifyClientCommand(const AppStatus::CNotifyClientExeCommond& command);
    struct Handler;
    static const Handler kHandlers[];

    std::unique_ptr<HallBridge> hall_;
    std::map<TamboHallCallbackID, CXModelBase*> subscribers_;
    Watch watch_;
    int networkType_ = 5;
    int disconnects_ = 0;  // since the last connection
    std::int64_t leftAt_ = 0;
};

}  // namespace game
