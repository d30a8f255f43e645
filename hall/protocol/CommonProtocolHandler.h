// The way for everyone who has records of his own to exchange with a server: one request, and the reply with the same
// command as it came. Both sessions have one:
//
//     session.common().send({.shMsgID = 16033, .service = 160}, request);
//     ... OnLirraSvrCommonProtocolResult(head, body):
//         if (head.shMsgID == 16033) reply = gemlo_pdx::readReply<...>(body);
//
// A handler that has the same command hears it as well.
#pragma once

#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {

class CCommonProtocolHandler : public IProtocolHandler {
public:
    CCommonProtocolHandler(IBaseProtocolHandler& link, Receiver onMessage)
        : onMessage_(std::move(onMessage)) {
        link.RegisterProtocolHandler(*this);
    }

    // A record, or a body that was written field by field (EncodeHelper.h). The service is the one behind the server that
    // has it. False when it could not leave.
    template <class Body>
    bool send(const _tagMsgHead& head, const Body& request, Signature signature = Signature::WhenNeeded,
              std::int32_t context = kNoContext) {
        hear(head.shMsgID);
        return IProtocolHandler::send(head, request, signature, context);
    }

    // From now on messages with this command come here. False when they did so before.
    bool hear(std::int16_t command) { return receive(command, onMessage_); }

private:
    const Receiver onMessage_;
};

using CLirraSvrCommonProtocolHandlerImp = CCommonProtocolHandler;  // the community server's

}  // namespace SorvGame
