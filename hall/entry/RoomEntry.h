// The way from the hall into a room, and out again.
//
//     auto& entry = hall.part<CRoomEntry>();
//     entry.EnterGame(scene);      // the community server names a room of the scene, its server lets the player in
//     entry.LeaveRoom();
//     entry.EnterPrivateGame(scene);      // a table of his own, to which he may invite others
//
// The sinks hear how it ends: `OnEnterRoomSuccess`, or `OnEnterRoomFailed` once. The game then asks for a seat
// (hall/room/RoomTable.h). When the player is still locked to a room where his game is not over, the
// server names it; a failed entry asks for the lock to be undone.
#pragma once

#include <optional>
#include <string>

#include "hall/appointments/Appointments.h"
#include "hall/community/CommunityLink.h"
#include "hall/community/messages/QuickGame.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/entry/RoomLock.h"
#include "hall/room/MainSvrProtocolManagerImp.h"

namespace SorvGame {

class CStatisticInfoCollector;

// A room that the game knows already: from an invitation, or because the player is locked to it.
struct _SvrInfo {
    std::int16_t shSvrID = 0;
    std::int16_t shRoomID = 0;
    std::uint32_t unSceneID = 0;
    std::string strTicketKey{};
    std::int16_t shLifeStyle = 0;  // the server's word for what kind of room it is
};

class CRoomEntry final : public HallPart,
                         IGameHallProtocolManagerEvent,
                         IMainSvrProtocolManagerEvent,
                         IGetDateEvent {
public:
    explicit CRoomEntry(CTamboHallImp& hall);

    // False, and nothing happens, when this version may not play any more.
    bool EnterGame(std::uint32_t scene);      // 0: the last one played
    bool QuickEnterGame(std::uint32_t node);  // anywhere below this node of the scene tree
    bool EnterRoom(const _SvrInfo& room);
    bool EnterPrivateGame(std::uint32_t scene);
    void CancelEnterRoom(bool leave);
    void LeaveRoom();

    // Only looks for a room. Where no scene was asked for (kAnyScene), a refusal comes as `OnResponseQuickGame`, too.
    void StartRequestQuickGame(QuickGame by, std::uint32_t scene, std::uint32_t node);
    static constexpr std::uint32_t kAnyScene = 0xFFFFFFFF;
    // With a question of the caller's own. False when it could not leave; nobody asks again then.
    bool RequestQuickGameInfo(const AppQuickGameSvr::CReqRecommandRoom& question);

    // To a friend's table. Who was invited need not wait until his own profile is in.
    void QueryDateInfo(const TDateInfo& appointment) { appointments_.FireInviteToEnterRoom(appointment); }
    void SetIsInviteEnterRoom(bool isInvited) { isInvited_ = isInvited; }
    bool EnterGame(const TDateSvrInfo& server);

    bool IsViewSeatStatus() const;  // he looks on

    void endLogin() override;

private:
    bool CheckVersion(const std::string& way) const;
    void EnterPrivateRoomData(std::uint32_t scene);
    void search(const AppQuickGameSvr::CReqRecommandRoom& question, int attempt, std::chrono::seconds pause);
    void searchFailed(int result);
    void connect();
    void entryFailed(const BexoGameSvr::CResponseLoginBXGPara& reply, const std::string& text);
    void entryFailed(int result, const std::string& text);
    void takeLock(const Lock& lock);

    void OnRespQuickGameInfo(const AppQuickGameSvr::CRspRecommandRoom& reply);

    void OnGetDateToEnterRoom(const TDateSvrInfo& server, int error) override;

    void OnConnectLirraSvrDisconnect() override;

    void OnConnectMainSvrSuccess(bool reconnecting) override;
    void OnConnectMainSvrFailed(int error, const std::string& text) override;
    void OnConnectMainSvrDisconnect() override;
    void OnEnterRoomSuccess(const BexoGameSvr::CResponseLoginBXGPara& reply, bool inGame) override;
    void OnEnterRoomFailed(const BexoGameSvr::CResponseLoginBXGPara& reply, const std::string& text) override;
    void OnSitDownResult(const BexoGameSvr::CResponseSitDownBXGPara& reply) override;
    void OnLeaveRoom(int result, int reason, const std::string& text) override;
    void OnMainSvrCommonProtocolResult(const _tagMsgHead& head, BytesView body) override;

    CTamboHallImp& hall_;
    CGameHallProtocolManagerImp& community_;
    CCommunityLink& communityLink_;
    CMainSvrProtocolManagerImp& session_;
    CommunityRequests::CQuickSvrProtocolHandlerImp quickGame_;
    CRoomLock roomLock_;
    CAppointments& appointments_;
    const CGameLogin& login_;
    CMixGameRecon& last_;
    const CMixDataManagerImp& servers_;
    CStatisticInfoCollector& statistics_;
    Timer search_;
    std::function<void()> searchAnew_;  // while it waits for its answer
    std::uint32_t searched_ = 0;        // the scene that was asked for
    std::uint32_t scene_ = 0;           // being entered, or played in
    bool isInvited_ = false;
    std::uint64_t requestedAt_ = 0;  // a room, or the way to its server
    std::optional<Lock> lock_;
};

}  // namespace SorvGame
