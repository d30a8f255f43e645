// Protocol handlers turn calls of the hall into requests to a server, and its messages into events. There is
// one for each kind of exchange. It says which records travel under which command, and what differs:
//
//     class IHelloProtocolHandlerEvent : public JBX::IEvent {
//     public:
//         virtual void OnSayHelloResult(const CResponseHelloBXGPara&) {}
//     };
//
//     class CHelloProtocolHandlerImp final : public IProtocolHandlerImpl<IHelloProtocolHandlerEvent> {
//     public:
//         CHelloProtocolHandlerImp() { receive(15812, &IHelloProtocolHandlerEvent::OnSayHelloResult); }
//
//         bool SayHello(const CRequestHelloBXGPara& hello, std::int16_t playerId) {
//             return send({.shMsgID = 15812, .service = 4, .secondWord = playerId}, hello);
//         }
//     };
//
// A body without a record is written with a CEncodeHelper, and read in a function of the handler's own:
//
//     receive(9907, [this](const Message& message) { CDecodeHelper in(message.body); ... });
//
// The session that owns the handler listens to it (`AddEventHandler`) and registers it on its link
// (BaseProtocolHandlerImp.h). Where a request gets no answer within 15 seconds, or could not even leave, the
// listeners hear `OnTimerOut` with its command. A second request with the same command starts that time anew.
#pragma once

#include <cstdint>
#include <functional>
#include <map>

#include "hall/core/events/Event.h"
#include "hall/core/timers/Timers.h"
#include "hall/protocol/EncodeHelper.h"
#include "hall/protocol/Message.h"
#include "messages/runtime/Exchange.h"

namespace SorvGame {

class CBaseProtocolHandlerImp;

// The server knows a player without a room by the signature of his login; it goes along by itself until the
// room server has given him a number.
enum class Signature { WhenNeeded, Always };

class IProtocolHandler {
public:
    IProtocolHandler() = default;
    IProtocolHandler(const IProtocolHandler&) = delete;
    IProtocolHandler& operator=(const IProtocolHandler&) = delete;
    virtual ~IProtocolHandler() = default;

    bool IsInCommandScope(std::int16_t command) const { return receivers_.contains(command); }
    // There is a request with this command whose answer may still come.
    bool isAnswerAwaited(std::int16_t command) const;

protected:
    using Receiver = std::function<void(const Message&)>;

    // From now on messages with this command come here. False when they did so before.
    bool receive(std::int16_t command, Receiver receiver);

    // False when the request could not leave.
    template <class Record>
    requires requires { Record::layout; }
    bool send(const _tagMsgHead& head, const Record& body, Signature signature = Signature::WhenNeeded) {
        const auto packed = gemlo_pdx::packRequest(body);
        return sendBody(head, packed ? std::optional<BytesView>(*packed) : std::nullopt, signature);
    }
    bool send(const _tagMsgHead& head, const CEncodeHelper& body,
              Signature signature = Signature::WhenNeeded);

    void stopWaiting(std::int16_t command);  // for its reply

private:
    friend CBaseProtocolHandlerImp;

    virtual void replyIsMissing(std::int16_t command) = 0;
    bool sendBody(_tagMsgHead head, std::optional<BytesView> body, Signature signature);
    void waitForReply(std::int16_t command);
    void SetBaseProtocolHandler(CBaseProtocolHandlerImp* link, hall::Subscription registration);
    void ReceivePackage(const Message& message);

    CBaseProtocolHandlerImp* link_ = nullptr;
    hall::Subscription registration_;
    std::int32_t sequence_ = 0;
    std::map<std::int16_t, Receiver> receivers_;
    std::map<std::int16_t, Timer> awaited_;  // answers, by command
};

template <class Event>
class IProtocolHandlerImpl : public IProtocolHandler, public JBX::IEventProducerImpl<Event> {
protected:
    using IProtocolHandler::receive;

    // An unreadable reply is one that says "failed"; of other messages the listeners then hear nothing.
    template <class Record>
    void receive(std::int16_t command, void (Event::*event)(const Record&)) {
        receive(command, [this, event](const Message& message) {
            if (auto record = gemlo_pdx::readReply<Record>(message.body)) this->FireEvent(event, *record);
        });
    }

private:
    void replyIsMissing(std::int16_t command) override { this->FireEvent(&Event::OnTimerOut, command, -1); }
};

}  // namespace SorvGame
