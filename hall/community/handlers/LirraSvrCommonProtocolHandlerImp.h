// The way for everyone who has records of his own to exchange with the community server: one request, and the
// reply with the same command as it came.
//
//     common.SendLirraSvrCommonPacket(16033, 160, request);
//     ... OnLirraSvrCommonProtocolResult(head, body):
//         if (head.shMsgID == 16033) reply = gemlo_pdx::readReply<...>(body);
//
// It also hears what the server sends by itself. A handler that has the same command hears it as well.
#pragma once

#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {

class ILirraSvrCommonProtocolHandlerEvent : public JBX::IEvent {
public:
    virtual void OnLirraSvrCommonProtocolResult(const _tagMsgHead& /*head*/, BytesView /*body*/) {}
};

class CLirraSvrCommonProtocolHandlerImp final
    : public IProtocolHandlerImpl<ILirraSvrCommonProtocolHandlerEvent> {
public:
    CLirraSvrCommonProtocolHandlerImp();

    // The service is the one behind the server that has the record.
    template <class Record>
    bool SendLirraSvrCommonPacket(std::int16_t command, std::uint8_t service, const Record& request) {
        RegisterLirraSvrCommonProtocol(command);
        return send({.shMsgID = command, .service = service}, request);
    }

    // From now on messages with this command come here. False when they did so before.
    bool RegisterLirraSvrCommonProtocol(std::int16_t command);
};

}  // namespace SorvGame
