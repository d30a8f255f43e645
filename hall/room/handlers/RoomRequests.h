// Everything the player asks of the room server, declared in the table below. A row is a Request
// (hall/protocol/Request.h) that also tells the server its number of the player:
//
//     RoomRequests::CStandUpProtocolHandlerImp standUp_{room, [this](const auto& reply) { ... }};
//     standUp_.request({.iStandUpFlag = 1, .nRoomID = room});
//
// The session's listeners hear `OnTimerOut` of a request without a reply.
#pragma once

#include "hall/protocol/Request.h"
#include "hall/room/Room.h"

namespace SorvGame {

template <std::int16_t kCommand, std::uint8_t kService, class Question, class Answer = NoAnswer>
class RoomRequest : public Request<kCommand, kService, Question, Answer> {
public:
    template <class... OnAnswer>
    explicit RoomRequest(Room& room, OnAnswer... onAnswer)
        : Request<kCommand, kService, Question, Answer>(room.link, std::move(onAnswer)...), room_(room) {}

    bool request(const Question& question) {
        return this->ask(question, static_cast<std::int16_t>(room_.m_iPlayerID));
    }

private:
    void replyIsMissing(std::int16_t command, std::int32_t context) override {
        constexpr bool isAwaited = !std::same_as<Answer, NoAnswer>, isLogin = kCommand == 15801;
        if (isAwaited && (isLogin || room_.isIn())) room_.tell(&JBX::IEvent::OnTimerOut, command, context);
    }

    Room& room_;
};

namespace RoomRequests {
using namespace BexoGameSvr;
// clang-format off
using CLoginMainSvrProtocolHandlerImp    = RoomRequest<15801, 1, CRequestLoginBXGPara, CResponseLoginBXGPara>;
using CLogoutMainsvrProtocolHandlerImp   = RoomRequest<15802, 1, CRequestLogoutBXGPara, CResponseLogoutBXGPara>;
using CSitdownProtoclHandlerImp          = RoomRequest<15803, 2, CRequestSitDownBXGPara, CResponseSitDownBXGPara>;
using CStandUpProtocolHandlerImp         = RoomRequest<15804, 2, CRequestStandUpBXGPara, CResponseStandUpBXGPara>;
using CRequestSvrInfoProtocolHandlerImp  = RoomRequest<15806, 2, CRequestSvrInfoBXGPara, CResponseSvrInfoBXGPara>;
using CReportGameInfoProtocolHandelerImp = RoomRequest<15807, 2, CReportInfo2ServerBXGPara>;
using CStartGameProtocolHandlerImp       = RoomRequest<15810, 2, CRequestReadyBXGPara, CResponseReadyBXGPara>;
using CViewSeatProtoclHandlerImp         = RoomRequest<15811, 2, CRequestViewSeatBXGPara, CResponseViewSeatBXGPara>;
using CSendGameMessageProtocolHandlerImp = RoomRequest<15813, 3, CRequestPlayBXGPara>;
using CUseItemProtoclHandlerImp          = RoomRequest<15824, 2, CRequestUseItemBXGPara, CResponseUseItemBXGPara>;
using CGroupPlayerReadyProtoclHandlerImp = RoomRequest<15854, 2, CReqGroupPlayerReadyPara, CRspGroupPlayerReadyPara>;
// clang-format on
}  // namespace RoomRequests

}  // namespace SorvGame
