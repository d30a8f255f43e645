// Everything the player asks of the room server: a handler for each kind of request, declared in the table
// below.
//
//     RoomRequests::CStandUpProtocolHandlerImp standUp_{room, [this](const auto& reply) { ... }};
//     standUp_.request({.iStandUpFlag = 1, .nRoomID = room});
//
// The listeners hear `OnTimerOut` of a request without a reply.
#pragma once

#include <functional>

#include "hall/room/Room.h"

namespace SorvGame {

// What nobody waits to be answered.
template <std::int16_t kCommand, std::uint8_t kService, class Request>
class RoomMessage : public IProtocolHandler {
public:
    explicit RoomMessage(Room& room) : room_(room) { room.link.RegisterProtocolHandler(*this); }

    // False when it could not leave.
    bool request(const Request& body) {
        return send({.shMsgID = kCommand,
                     .service = kService,
                     .secondWord = static_cast<std::int16_t>(room_.m_iPlayerID)},
                    body);
    }

protected:
    void replyIsMissing(std::int16_t /*command*/) override {}

    Room& room_;
};

template <std::int16_t kCommand, std::uint8_t kService, class Request, class Reply>
class RoomRequest final : public RoomMessage<kCommand, kService, Request> {
public:
    RoomRequest(Room& room, std::function<void(const Reply&)> onReply)
        : RoomMessage<kCommand, kService, Request>(room) {
        this->receive(kCommand, [onReply = std::move(onReply)](const Message& message) {
            onReply(*gemlo_pdx::readShortReply<Reply>(message.body));
        });
    }

    void forget() { this->stopWaiting(kCommand); }  // that there was a request

private:
    void replyIsMissing(std::int16_t command) override {
        if (this->room_.isIn()) this->room_.tell(&JBX::IEvent::OnTimerOut, command, -1);
    }
};

namespace RoomRequests {
using namespace BexoGameSvr;
// clang-format off
using CLoginMainSvrProtocolHandlerImp    = RoomRequest<15801, 1, CRequestLoginBXGPara, CResponseLoginBXGPara>;
using CLogoutMainsvrProtocolHandlerImp   = RoomRequest<15802, 1, CRequestLogoutBXGPara, CResponseLogoutBXGPara>;
using CSitdownProtoclHandlerImp          = RoomRequest<15803, 2, CRequestSitDownBXGPara, CResponseSitDownBXGPara>;
using CStandUpProtocolHandlerImp         = RoomRequest<15804, 2, CRequestStandUpBXGPara, CResponseStandUpBXGPara>;
using CRequestSvrInfoProtocolHandlerImp  = RoomRequest<15806, 2, CRequestSvrInfoBXGPara, CResponseSvrInfoBXGPara>;
using CReportGameInfoProtocolHandelerImp = RoomMessage<15807, 2, CReportInfo2ServerBXGPara>;
using CStartGameProtocolHandlerImp       = RoomRequest<15810, 2, CRequestReadyBXGPara, CResponseReadyBXGPara>;
using CViewSeatProtoclHandlerImp         = RoomRequest<15811, 2, CRequestViewSeatBXGPara, CResponseViewSeatBXGPara>;
using CSendGameMessageProtocolHandlerImp = RoomMessage<15813, 3, CRequestPlayBXGPara>;
using CUseItemProtoclHandlerImp          = RoomRequest<15824, 2, CRequestUseItemBXGPara, CResponseUseItemBXGPara>;
using CGroupPlayerReadyProtoclHandlerImp = RoomRequest<15854, 2, CReqGroupPlayerReadyPara, CRspGroupPlayerReadyPara>;
// clang-format on
}  // namespace RoomRequests

}  // namespace SorvGame
