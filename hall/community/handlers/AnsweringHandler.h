// A protocol handler whose requests always get an answer: when the server gives none in time, the listeners get a
// reply that says "failed".
#pragma once

#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {

template <class Event, class Reply, void (Event::*event)(const Reply&)>
class AnsweringHandler : public IProtocolHandlerImpl<Event> {
private:
    void replyIsMissing(std::int16_t /*command*/) override {
        auto reply = std::make_unique<Reply>();
        reply->markFailed();
        this->FireEvent(event, *reply);
    }
};

}  // namespace SorvGame
