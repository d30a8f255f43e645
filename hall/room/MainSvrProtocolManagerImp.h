// The session with the room server: it brings the player into his room, keeps him there when the link breaks, and
// brings him out again.
//
//     auto* session = FindHallModule<CMainSvrProtocolManagerImp>();
//     session->AddEventHandler(this);
//     session->StartConnectToMainServer();          // to the server that the reconnect record names
//     ... OnConnectMainSvrSuccess:  session->RequestBookRouter(uin, serverId);    // and log in
//     ... OnEnterRoomSuccess:       session->table().RequestSitDown(0, 0);        // RoomTable.h
//     session->LeaveRoom();                         // OnLeaveRoom
//
// MainSvrProtocolManagerEvent.h has what it tells.
#pragma once

#include "hall/core/modules/MainSvrProtocolManager.h"
#include "hall/room/MainSvrProtocolManagerEvent.h"
#include "hall/room/RoomTable.h"

namespace SorvGame {

class CMainSvrProtocolManagerImp final : public IMainSvrProtocolManager,
                                         public JBX::IEventProducer<IMainSvrProtocolManagerEvent> {
public:
    CRoomTable& table();

    void StartConnectToMainServer();
    void RequestBookRouter(std::uint32_t uin, std::uint16_t serverId);
    void LeaveRoom();                    // OnLeaveRoom follows, within a second at the latest
    void CancelEnterRoom(bool leave);
    void LeaveTable();                   // only tells the game that the player stood up

    void Release() override;             // closes the link, without a word
    bool IsBaseProtocolValid() const;    // connected
    void DoSimulatorDisconnect();        // as if the server had hung up

    // The way back: nothing happens unless the player was in a room and the link is down.
    void StartReConnecting();
    bool IsReConnecting() const;
    bool CheckNeedReConnect() const;     // he was in a room
    void EnterInterrupt() { Release(); }
    void LeaveInterrupt() { StartReConnecting(); }
    void StopMainSvrTimers();            // no longer waits for a seat
    void StopSayHelloTimerTruely() override;

    // Packets of others: CMainSvrCommonProtocolHandlerImp& common();
};

}  // namespace SorvGame
