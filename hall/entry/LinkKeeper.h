// Keeps the hall's two links, to the community server and to the room server, through all that a phone does to an
// app. The game tells when it goes to the background and comes back:
//
//     auto& keeper = hall.part<CLinkKeeper>();
//     keeper.EnterInterrupt();     // after ten seconds the links are closed
//     keeper.LeaveInterrupt();     // what was lost meanwhile comes back
//
// A change of the network, and a link that is lost while the player is logged in, it notices itself. The room session
// finds its own way back into the room; then the game gets the position at the table from the server.
//
// A community server that hangs up again and again has forgotten his login, or is being restarted behind a balancer. Who has
// no room to come back to is told to log in anew (`OnLoginStage`), but not while a game may be waiting for him. A room that
// he is in is never given up for the hall. When its server hangs up, too, both have forgotten him.
#pragma once

#include "hall/community/CommunityLink.h"
#include "hall/room/MainSvrProtocolManagerImp.h"

namespace SorvGame {

class CStatisticInfoCollector;

class CLinkKeeper final : public HallPart,
                          IGameLoginEvent,
                          IGameHallProtocolManagerEvent,
                          IMainSvrProtocolManagerEvent {
public:
    explicit CLinkKeeper(CTamboHallImp& hall);

    // What becomes of the links while the game is away.
    enum class Links { HoldData, CloseSoon, Close };

    void EnterInterrupt(Links links = Links::CloseSoon);
    // With neither, he only gets the data that was held.
    void LeaveInterrupt(bool reconnectIfLost = true, bool reconnectNow = false);

    void ReConnectMainsvr();     // the way back into the room, unless it is under way
    void LogoutByMultiDevice();  // he plays on another device now: nothing comes back here
    bool IsReachable() const;    // there is a network
    // What waits for the statistics server leaves now, as it does whenever the community link has come up.
    void StartSendStatisticInfo();

    void endLogin() override;
    void networkChanged(int last, int current) override;

private:
    void OnLoginAccepted() override;
    void OnConnectLirraSvrSuccess() override;
    void OnConnectLirraSvrDisconnect() override;
    void OnStartReconnect() override;
    void OnEndReconnect(int error) override;
    void OnUploadLog() override;

    void closeLinks();
    void ReConnecting();
    void ReConnectLirra();
    void watch();
    bool hasHadTime() const;  // the latest link to the community server
    bool isForgotten() const;

    CTamboHallImp& hall_;
    CGameLogin& login_;
    CCommunityLink& communityLink_;
    CGameHallProtocolManagerImp& community_;
    CMainSvrProtocolManagerImp& room_;
    CMixGameRecon& last_;
    INetManager& network_;
    CStatisticInfoCollector& statistics_;
    CommunityRequests::CGameStatusNotice gameStatus_;
    Timer absence_, watch_;
    std::uint64_t leftAt_ = 0;
    std::uint64_t stoodAt_ = 0;  // that link, from then on
};

}  // namespace SorvGame
