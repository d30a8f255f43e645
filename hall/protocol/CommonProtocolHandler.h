// The way for everyone who has records of his own to exchange with a server: one request, and the reply with the same
// command as it came. Both sessions have one:
//
//     session.common().send({.shMsgID = 16033, .service = 160}, request);
//     ... OnLirraSvrCommonProtocolResult(head, body):
//         if (head.shMsgID == 16033) reply = gemlo_pdx::readReply<...>(body);
//
// A handler that has the same command hears it as well.
#pragma once

#include "hall/protocol/BaseProtocolHandlerImp.h"

namespace SorvGame {

class CCommonProtocolHandler final : public IProtocolHandler {
public:
    CCommonProtocolHandler(CBaseProtocolHandlerImp& link, Receiver onMessage,
                           std::function<void(std::int16_t command)> onMissing = {})
        : onMessage_(std::move(onMessage)), onMissing_(std::move(onMissing)) {
        link.RegisterProtocolHandler(*this);
    }

    // The service is the one behind the server that has the record. False when it could not leave.
    template <class Record>
    bool send(const _tagMsgHead& head, const Record& request, Signature signature = Signature::WhenNeeded) {
        hear(head.shMsgID);
        return IProtocolHandler::send(head, request, signature);
    }

    // From now on messages with this command come here. False when they did so before.
    bool hear(std::int16_t command) { return receive(command, onMessage_); }

private:
    void replyIsMissing(std::int16_t command) override {
        if (onMissing_) onMissing_(command);
    }

    const Receiver onMessage_;
    const std::function<void(std::int16_t)> onMissing_;
};

}  // namespace SorvGame
