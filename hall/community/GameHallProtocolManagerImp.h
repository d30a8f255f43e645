// The session with the community server, which knows about everything but the play at the table: rooms to enter,
// missions, mail, items, friends. The hall's side of it, which connects after a login and tries again, is
// CommunityLink.h.
//
// Whoever wants something from the server has a row of CommunityRequests.h as a member, on the session's link:
//
//     auto& session = hall.part<CGameHallProtocolManagerImp>();
//     CQuickSvrProtocolHandlerImp quickGame_{session.link(), [this](const auto& reply) { ... }};
//     quickGame_.request(quickGameRequest(hall, QuickGame::Scene, 87001));
//
// The session itself greets the server on each new link, and says goodbye.
#pragma once

#include "hall/community/SignsOfLife.h"
#include "hall/community/UserConfigService.h"
#include "hall/community/WithoutEffect.h"
#include "hall/core/TamboHall.h"
#include "hall/core/servers/ServerSettings.h"
#include "hall/core/timers/Timers.h"
#include "hall/protocol/BaseProtocolHandlerImp.h"
#include "hall/protocol/CommonProtocolHandler.h"

namespace SorvGame {

class CMixDataManagerImp;

class IGameHallProtocolManagerEvent : public CommunityEventsWithoutEffect {
public:
    virtual void OnConnectLirraSvrSuccess() {}
    virtual void OnConnectLirraSvrFailed(int /*error*/) {}
    virtual void OnConnectLirraSvrDisconnect() {}  // lost

    virtual void OnResponseBackground(const tagBackgroundDetail&) {}
    virtual void OnResponseMissionLogin(int /*result*/) {}
    virtual void OnResponseMissionComplete(const _CNotifyMissionComplete&) {}
    virtual void OnLirraSvrCommonProtocolResult(const _tagMsgHead& /*head*/, BytesView /*body*/) {}
};

class CGameHallProtocolManagerImp final : public HallPart,
                                          public JBX::IEventProducerImpl<IGameHallProtocolManagerEvent>,
                                          public CommunityWithoutEffect,
                                          IBaseProtocolHandlerEvent {
public:
    explicit CGameHallProtocolManagerImp(CTamboHallImp& hall);

    void endLogin() override { Release(), life_.forget(); }
    void end() override { link_.Unitialize(); }

    // By the server list, or by the server's own name. An event tells how it ended, except when the attempt could
    // not even begin: keep an eye on the time.
    bool ConnectToLirraSvr(bool useDefaultAddress);
    void RequestConnectToDomain();                                            // by its name, in a second
    bool GetUseDefaultAdd() const { return useDefaultAddress_; }              // in the last attempt
    bool IsBaseProtocolValid() const { return link_.IsBaseProtocolValid(); }  // connected
    // How many reconnections in a row the server has ended without a word. Who looks for a room meanwhile adds none.
    int refusals() const { return life_.refusals(); }
    void Release(bool isLogout = true);  // closes the link; the statistics service hears of a logout only
    void DoSimulatorDisconnect() { link_.DoSimulatorDisconnect(); }  // as if the server had hung up

    // A reconnection lasts until the next attempt has ended, or it is stopped.
    void StartReConnecting();
    void StopReConnecting() { reconnecting_ = false; }
    bool IsReConnecting() const { return reconnecting_; }

    bool RequestBackground(std::uint32_t uin);  // which pictures a player owns: OnResponseBackground
    bool RequestNotifyMsg(std::uint32_t uin);   // word of new mail. Only for who is logged in

    // The statistics service hears that the player has come, that he is still there, and that he goes.
    void KeshuReportLogin() { userConfig_.Login(); }
    void startSayHello() { userConfig_.startSayHello(); }
    void KeshuReportLogout(bool report) { userConfig_.Logout(report); }

    IBaseProtocolHandler& link() { return link_; }
    CLirraSvrCommonProtocolHandlerImp& common() { return common_; }

private:
    void OnConnConnected(bool success, int error) override;
    void OnConnDisConnect() override;
    void OnReleaseConn() override { life_.linkIsClosed(); }
    void OnQuestion() override { life_.isAsked(); }
    void OnMessage() override;
    void ConnectToDomain();
    void greet();

    const CTamboHallImp& hall_;
    const CMixDataManagerImp& servers_;
    CBaseProtocolHandlerImp link_;
    CLirraSvrCommonProtocolHandlerImp common_;
    CommunityRequests::CQueryBackgroundProtocolHandler background_;
    CommunityRequests::CMissionLoginProtocolHandler missionLogin_;
    CommunityRequests::CMissionLogoutProtocolHandler missionLogout_;
    CommunityRequests::CNotifyMissionCompleteProtocolHandler missionComplete_;
    CommunityRequests::CNotifyMsgParaProtocolHandler newMail_{link_};
    CommunityRequests::CUploadLogNotifyProtocolHandler uploadLog_;
    CUserConfigService userConfig_;
    SignsOfLife life_{[this] { RequestBackground(hall_.GetUIN()); }, [this] { StartReConnecting(); }};
    std::vector<ServerAddress> tried_;  // since a server has last said something, the latest at the end
    Timer domain_;  // until the server's own name is tried
    bool useDefaultAddress_ = false;
    bool reconnecting_ = false;
};

}  // namespace SorvGame
