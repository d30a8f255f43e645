// The way from the hall into a room, and out again.
//
//     auto& entry = hall.part<CRoomEntry>();
//     entry.EnterGame(scene);      // the community server names a room of the scene, its server lets the player in
//     entry.LeaveRoom();
//
// The sinks hear how it ends: `OnEnterRoomSuccess`, or `OnEnterRoomFailed` once. The game then asks for a seat
// (hall/game/GameMessageDispatcher.h). When the player is still locked to a room where his game is not over, the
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

// A room that the game knows already: from an invitation, or because the player is locked to it.
struct _SvrInfo {
    std::int16_t shSvrID = 0;
    std::int16_t shRoomID = 0;
    std::uint32_t unSceneID = 0;
    std::string strTicketKey{};
};

class CRoomEntry final : public HallPart, IMainSvrProtocolManagerEvent, IGetDateEvent {
public:
    explicit CRoomEntry(CTamboHallImp& hall);

    void EnterGame(std::uint32_t scene);      // 0: the last one played
    void QuickEnterGame(std::uint32_t node);  // anywhere below this node of the scene tree
    void EnterRoom(const _SvrInfo& room);
    void CancelEnterRoom(bool leave);
    void LeaveRoom();

    void endLogin() override;

private:
    void search(QuickGame by, std::uint32_t id, int attempt);
    void searchFailed(int result);
    void entryFailed(const BexoGameSvr::CResponseLoginBXGPara& reply, const std::string& text);
    void entryFailed(int result, const std::string& text);
    void takeLock(const Lock& lock);

    void OnRespQuickGameInfo(const AppQuickGameSvr::CRspRecommandRoom& reply);

    void OnGetDateToEnterRoom(const TDateSvrInfo& server, int error) override;

    void OnConnectMainSvrSuccess(bool reconnecting) override;
    void OnConnectMainSvrFailed(int error, const std::string& text) override;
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
    CMixGameRecon& last_;
    const CMixDataManagerImp& servers_;
    Timer search_;
    std::uint32_t scene_ = 0;  // being entered, or played in
    std::optional<Lock> lock_;
};

}  // namespace SorvGame
