// What the room session tells its listeners: the hall, which drives it, and the game, which shows what
// happens. Records live during the call only; texts are for the player, in UTF-8.
#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "hall/protocol/Message.h"
#include "hall/room/WithoutEffect.h"
#include "messages/room/BexoGameSvr.h"

namespace SorvGame {

struct tagNotifyGameEventParam;

// Why the game must wait, or may go on.
enum class eumReconnect : std::int32_t {
    eStartRecon = 0,          // the way back to the room begins
    eEndRecon = 1,            // in vain, or the room did not take the player
    eReconSuccess = 2,        // in the room, no game there
    eReconSuccessInGame = 3,  // back in a running game, whose position went to the game just before
};

class IMainSvrProtocolManagerEvent : public RoomEventsWithoutEffect {
public:
    using Units = std::span<const BexoGameSvr::TTLVUNIT>;

    // For the hall. A listener may call the session from any of these.
    virtual void OnConnectMainSvrSuccess(bool /*reconnecting*/) {}  // time for RequestBookRouter
    // All attempts, or there is no server to go to.
    virtual void OnConnectMainSvrFailed(int /*error*/, const std::string& /*text*/) {}
    virtual void OnEnterRoomSuccess(const BexoGameSvr::CResponseLoginBXGPara& /*reply*/, bool /*inGame*/) {}
    virtual void OnEnterRoomFailed(const BexoGameSvr::CResponseLoginBXGPara& /*reply*/,
                                   const std::string& /*text*/) {}
    virtual void OnSitDownResult(const BexoGameSvr::CResponseSitDownBXGPara& /*reply*/) {}
    virtual void OnLeaveRoom(int /*result*/, int /*reason*/, const std::string& /*text*/) {}
    virtual void OnStartReconnect() {}
    virtual void OnEndReconnect(int /*error*/) {}  // in vain
    virtual void OnUploadLog() {}  // the server fell silent, and wants to see the log in that case
    virtual void OnTableNotifyEvent(const tagNotifyGameEventParam& /*notice*/) {}  // of a format of its own
    virtual void OnMainSvrCommonProtocolResult(const _tagMsgHead& /*head*/, BytesView /*body*/) {}

    // For the game, in the order in which it must hear them.
    virtual void OnReConnectInfo(eumReconnect /*state*/) {}
    virtual void OnRecommendCommodity(std::uint32_t /*type*/) {}                      // to buy, for this room
    virtual void OnOwnDetail(const BexoGameSvr::TPlayerDetailInfoBXG& /*myself*/) {}  // his money and hearts
    virtual void OnUserList(Units /*others*/) {}  // at my table; I am one of them
    virtual void OnViewSeat(std::uint32_t /*result*/, Units /*players*/, bool /*alsoSeated*/) {}
    virtual void OnAppointmentKey(std::uint32_t /*result*/, const BexoGameSvr::TAppointmentKey& /*key*/) {}
    virtual void OnGameMessage(BytesView /*data*/) {}  // one in-room frame, perhaps an empty one
    virtual void OnRoomEvent(const BexoGameSvr::TGameEvent& /*event*/) {}  // the ids are GameEventID
    virtual void OnStartGameResult(const BexoGameSvr::CResponseReadyBXGPara& /*reply*/) {}
    virtual void OnStandUp(std::int16_t /*reason*/) {}  // I did
    virtual void OnGroupReadyResult(const BexoGameSvr::CRspGroupPlayerReadyPara& /*reply*/) {}
    virtual void OnUseItemResult(const BexoGameSvr::CResponseUseItemBXGPara& /*reply*/) {}
    virtual void OnNotifyCallPlayer(const BexoGameSvr::CNotifyCallPlayerBXGPara& /*notice*/) {}
    virtual void OnTalkOnTable(const BexoGameSvr::CNotifyTableMsgsParaBXG& /*notice*/) {}
    virtual void OnGroupReady(const BexoGameSvr::CNotifyGroupReadyPara& /*notice*/) {}
    virtual void OnGroupPlayerEvent(const BexoGameSvr::CNotifyGroupPlayerEventPara& /*notice*/) {}
    // `OnTimerOut` tells of a request without a reply.
};

}  // namespace SorvGame
