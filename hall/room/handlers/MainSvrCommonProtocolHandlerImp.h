// The way for everyone who has records of his own to exchange with the room server: one request, and the
// reply with the same command as it came. A handler that has the same command hears it as well.
//
//     session->common().SendMainSvrCommonPacket({.shMsgID = 15830, .service = 2}, request);
//     ... OnMainSvrCommonProtocolResult(head, body)
#pragma once

#include "hall/room/Room.h"

namespace SorvGame {

class CMainSvrCommonProtocolHandlerImp final : public IProtocolHandler {
public:
    explicit CMainSvrCommonProtocolHandlerImp(Room& room) : room_(room) {
        room.link.RegisterProtocolHandler(*this);
    }

    template <class Record>
    bool SendMainSvrCommonPacket(const _tagMsgHead& head, const Record& request) {
        RegisterMainSvrCommonProtocol(head.shMsgID);
        return send(head, request);
    }

    // From now on messages with this command come here. False when they did so before.
    bool RegisterMainSvrCommonProtocol(std::int16_t command) {
        return receive(command, [this](const Message& message) {
            room_.tell(&IMainSvrProtocolManagerEvent::OnMainSvrCommonProtocolResult, message.head,
                       message.body);
        });
    }

private:
    void replyIsMissing(std::int16_t command) override { room_.tell(&JBX::IEvent::OnTimerOut, command, -1); }

    Room& room_;
};

}  // namespace SorvGame
