// Protocol handlers write the requests to a server and read its messages. Nearly all of them are rows of a table
// (Request.h). One that differs is written by hand:
//
//     class CTalkOnTableProtocolHandler final : public IProtocolHandler {
//     public:
//         explicit CTalkOnTableProtocolHandler(IBaseProtocolHandler& link) { link.RegisterProtocolHandler(*this); }
//
//         bool TalkOnTable(std::int16_t firstWord, const CRequestTalkOnTableBXG& talk) {
//             return send({.shMsgID = 15821, .service = 3, .firstWord = firstWord}, talk, Signature::Always);
//         }
//     };
//
// A body without a record is written with a CEncodeHelper, and read in a function of the handler's own:
//
//     receive(9907, [this](const Message& message) { CDecodeHelper in(message.body); ... });
//
// Where a request gets no answer within 15 seconds, or could not even leave, the link's listeners hear `OnTimerOut`, and
// the handler's `replyIsMissing` is called. Both get the context that came with the request; no server sees it. A second
// request with the same command starts that time anew.
#pragma once

#include <cstdint>
#include <functional>
#include <map>

#include "hall/core/timers/Timers.h"
#include "hall/protocol/BaseProtocolHandler.h"
#include "hall/protocol/EncodeHelper.h"
#include "hall/protocol/Message.h"
#include "messages/runtime/Exchange.h"

namespace SorvGame {

class IProtocolHandler {
public:
    static constexpr std::chrono::seconds kReplyTime{15};

    IProtocolHandler() = default;
    IProtocolHandler(const IProtocolHandler&) = delete;
    IProtocolHandler& operator=(const IProtocolHandler&) = delete;
    virtual ~IProtocolHandler() = default;

    bool IsInCommandScope(std::int16_t command) const { return receivers_.contains(command); }
    // For who takes only some of the messages with his commands.
    virtual bool IsInCommandScope(const _tagMsgHead& head) const { return IsInCommandScope(head.shMsgID); }
    std::int32_t lastSequence() const { return sequence_; }  // of the latest request; its answer repeats it

    // --- For the link that it is registered with

    void SetBaseProtocolHandler(IBaseProtocolHandler* link, hall::Subscription registration);
    void ReceivePackage(const Message& message);
    void stopWaiting(std::int16_t command);  // for its reply

protected:
    using Receiver = std::function<void(const Message&)>;
    static constexpr std::int32_t kNoContext = -1;

    // From now on messages with this command come here. False when they did so before.
    bool receive(std::int16_t command, Receiver receiver);

    // False when the request could not leave.
    template <class Record>
    requires requires { Record::layout; }
    bool send(const _tagMsgHead& head, const Record& body, Signature signature = Signature::WhenNeeded,
              std::int32_t context = kNoContext) {
        const auto packed = gemlo_pdx::packRequest(body);
        return sendBody(head, packed ? std::optional<BytesView>(*packed) : std::nullopt, signature, context);
    }
    bool send(const _tagMsgHead& head, const CEncodeHelper& body, Signature signature = Signature::WhenNeeded,
              std::int32_t context = kNoContext);

private:
    virtual void replyIsMissing(std::int16_t /*command*/, std::int32_t /*context*/) {}
    bool sendBody(_tagMsgHead head, std::optional<BytesView> body, Signature signature, std::int32_t context);
    void waitForReply(std::int16_t command, std::int32_t context);

    IBaseProtocolHandler* link_ = nullptr;
    hall::Subscription registration_;
    std::int32_t sequence_ = 0;
    std::map<std::int16_t, Receiver> receivers_;
    std::map<std::int16_t, Timer> awaited_;  // answers, by command
};

}  // namespace SorvGame
