// The community server's common way, which leaves a trace in the log: what the game has asked, and what has come of it.
#pragma once

#include "hall/log/Log.h"
#include "hall/protocol/CommonProtocolHandler.h"

namespace SorvGame {

class CLirraSvrCommonProtocolHandlerImp final : public CCommonProtocolHandler {
public:
    // The receiver moves into a lambda handed to the base, which is built before this class. The
    // lambda calls only the static note(), so it needs nothing of the unfinished object.
    CLirraSvrCommonProtocolHandlerImp(IBaseProtocolHandler& link, Receiver onMessage)
        : CCommonProtocolHandler(link, [onMessage = std::move(onMessage)](const Message& message) {
              note("CLirraSvrCommonProtocolHandlerImp:DecodeMessageBody msgid : ", message.head.shMsgID);
              onMessage(message);
          }) {}

    using CCommonProtocolHandler::IsInCommandScope;
    bool IsInCommandScope(const _tagMsgHead& head) const override {
        // Unsigned, so that a command above 32767 is logged as itself and not as a negative
        // number.
        const auto command = static_cast<std::uint16_t>(head.shMsgID);
        note("lirra try to catch command ", command);
        // The base alone decides; the lines around it only log.
        const bool isMine = CCommonProtocolHandler::IsInCommandScope(head);
        if (isMine) note("lirra catch command ", command);
        return isMine;
    }

private:
    void noteRequest(std::int16_t command, bool isSent) const override {
        note("CLirraSvrCommonProtocolHandlerImp:SendCommonPacket msgid : ", command);
        // A second line appears only when sending failed.
        if (!isSent) note("SendLirraSvrCommonPacket bSucc : ", 0);
    }
    static void note(const char* what, int number) {
        hall::log(hall::LogLevel::Trace, "ZelSDK", what + std::to_string(number));
    }
};

}  // namespace SorvGame
