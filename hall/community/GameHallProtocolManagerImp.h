// The session with the community server, which knows about everything but the play at the table: rooms to enter,
// missions, mail, items, friends. The hall's side of it, which connects after a login and tries again, is
// CommunityLink.h.
//
// Each kind of exchange has a protocol handler (handlers/), which the session owns. Whoever wants something asks
// the handler, and listens to it:
//
//     auto& session = hall.part<CGameHallProtocolManagerImp>();
//     auto& quickGame = session.handler<CQuickSvrProtocolHandlerImp>();
//     heard_ = quickGame.AddEventHandler(this);          // OnRespQuickGameInfo
//     quickGame.RequestQuickGame(QuickGame::Scene, 87001);
//
// A new handler is one line in the table in GameHallProtocolManagerImp.cpp.
#pragma once

#include <map>
#include <memory>
#include <typeindex>

#include "hall/core/TamboHall.h"
#include "hall/core/timers/Timers.h"
#include "hall/protocol/BaseProtocolHandlerImp.h"

namespace SorvGame {

class CMixDataManagerImp;

class IGameHallProtocolManagerEvent : public JBX::IEvent {
public:
    virtual void OnConnectLirraSvrSuccess() {}
    virtual void OnConnectLirraSvrFailed(int /*error*/) {}
    virtual void OnConnectLirraSvrDisconnect() {}  // lost
};

class CGameHallProtocolManagerImp final : public HallPart,
                                          public JBX::IEventProducerImpl<IGameHallProtocolManagerEvent>,
                                          IBaseProtocolHandlerEvent {
public:
    explicit CGameHallProtocolManagerImp(CTamboHallImp& hall);

    void endLogin() override { Release(); }
    void end() override { link_.Unitialize(); }

    // By the server list, or by the server's own name. An event tells how it ended, except when the attempt could
    // not even begin: keep an eye on the time.
    bool ConnectToLirraSvr(bool useDefaultAddress);
    bool GetUseDefaultAdd() const { return useDefaultAddress_; }              // in the last attempt
    bool IsBaseProtocolValid() const { return link_.IsBaseProtocolValid(); }  // connected
    void Release();                                                           // logs out and closes the link
    void DoSimulatorDisconnect() { link_.DoSimulatorDisconnect(); }           // as if the server had hung up

    // A reconnection lasts until the next attempt has ended, or it is stopped.
    void StartReConnecting();
    void StopReConnecting() { reconnecting_ = false; }
    bool IsReConnecting() const { return reconnecting_; }

    template <class Handler>
    Handler& handler() const {
        return static_cast<Handler&>(*handlers_.at(typeid(Handler)));
    }

private:
    void OnConnConnected(bool success, int error) override;
    void OnConnDisConnect() override;
    void ConnectToDomain();
    void greet();

    const CTamboHallImp& hall_;
    const CMixDataManagerImp& servers_;
    const std::map<std::type_index, std::unique_ptr<IProtocolHandler>> handlers_;
    CBaseProtocolHandlerImp link_;
    Timer domain_;  // until the server's own name is tried
    bool useDefaultAddress_ = false;
    bool reconnecting_ = false;
};

}  // namespace SorvGame
