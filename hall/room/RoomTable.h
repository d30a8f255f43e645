// The player at his table: he sits down, gets ready, moves and talks, and hears what the others do. The room
// session has one:
//
//     auto& table = hall.part<CMainSvrProtocolManagerImp>().table();
//     table.RequestSitDown(0, 0);
//     table.ReadyGame();
//     table.SendGameMessage(move);
//
// Replies and events come to the session's listeners. A move that the link does not take is lost, and the
// link with it: the session comes back to the table, and the game gets the server's position.
#pragma once

#include <optional>
#include <string>

#include "hall/core/Appointment.h"
#include "hall/core/timers/Timers.h"
#include "hall/room/WithoutEffect.h"
#include "hall/room/handlers/MainSvrProtocol.h"
#include "hall/room/handlers/ReceiveTableNotifyEventProtocolHandler.h"
#include "hall/room/handlers/RecevieRoomNotifyDataProtocolHandlerImp.h"
#include "hall/room/handlers/RoomRequests.h"
#include "hall/room/handlers/TalkOnTableProtocolHandler.h"

namespace SorvGame {

class CRoomTable : public RoomTableWithoutEffect {
public:
    explicit CRoomTable(Room& room);

    // Outside of private rooms the server chooses table and seat.
    void RequestSitDown(std::int8_t seat, std::int8_t sitDownFlag);
    void AutoSitDown() { RequestSitDown(0, 0); }
    void RequestChangeTable() { RequestSitDown(0, 0); }
    void RequestViewSeat(std::int8_t seat);  // in private rooms only
    void SetRoomOutDateInfo(std::optional<TDateInfo> appointment) { appointment_ = std::move(appointment); }

    void ReadyGame();
    void RequesetGameReady();  // wherever he sits
    void RequestGroupMemberReady();
    void RequestUseItem(std::int32_t itemId);
    void RequestStandUpActive();
    // Both only tell the game that he stood up.
    void LeaveTable() { LeaveTableInSilence(-1); }
    void LeaveTableInSilence(std::int16_t reason);
    void SendReportGameInfo(std::int16_t infoType);
    void EnterGameInroom();  // the game's screen stands
    void StartReplay();      // the game gets the whole position

    void SendGameMessage(BytesView move);  // one in-room frame, of which at most 1024 bytes go
    void TalkOnTable(std::int16_t firstWord, const BexoGameSvr::CRequestTalkOnTableBXG& talk) {
        if (talk.nTableID != -1) talk_.TalkOnTable(firstWord, talk);
    }

    void stopWaiting() { seat_.stop(); }  // for a seat

    IProtocolHandler* GetMainServerProtocolHandler(eumMAINSVRPROTOCOL id);  // null when the table has none

private:
    void SeatNobody();
    void OnSitDownResult(const BexoGameSvr::CResponseSitDownBXGPara& reply);
    void OnViewSeatResult(const BexoGameSvr::CResponseViewSeatBXGPara& reply);
    void OnRspSvrInfo(const BexoGameSvr::CResponseSvrInfoBXGPara& reply);
    void OnNotifyRoomEvent(const BexoGameSvr::CNotifyGameEvent2ClientBXGPara& notice);
    void OnRoomEvent(const BexoGameSvr::TGameEvent& event);
    void takeSeat(std::int16_t table, std::int16_t status);
    std::int16_t lastRoom() const { return static_cast<std::int16_t>(room_.last.GetSceneRoomID()); }
    std::int16_t lastTable() const { return static_cast<std::int16_t>(room_.last.GetTableID()); }
    void tellPosition(const BexoGameSvr::CResponseSvrInfoBXGPara& reply);
    template <class Reply>
    void tellGameLogic(const Reply& reply);

    Room& room_;
    Timer seat_;
    std::optional<TDateInfo> appointment_;

    RoomRequests::CSitdownProtoclHandlerImp sitDown_;
    RoomRequests::CStandUpProtocolHandlerImp standUp_;
    RoomRequests::CRequestSvrInfoProtocolHandlerImp svrInfo_;
    RoomRequests::CReportGameInfoProtocolHandelerImp reportInfo_;
    RoomRequests::CStartGameProtocolHandlerImp ready_;
    RoomRequests::CViewSeatProtoclHandlerImp viewSeat_;
    RoomRequests::CSendGameMessageProtocolHandlerImp play_;
    RoomRequests::CUseItemProtoclHandlerImp useItem_;
    RoomRequests::CGroupPlayerReadyProtoclHandlerImp groupReady_;
    CTalkOnTableProtocolHandler talk_;
    CRecevieRoomNotifyDataProtocolHandlerImp notices_;
    CReceiveTableNotifyEventProtocolHandler tableNotices_;
};

}  // namespace SorvGame
