// How the hall's modules, sessions and protocol handlers report to whoever uses them.
//
// What can happen stands in an event interface, whose handlers all do nothing, so that a listener overrides
// only what it needs:
//
//     class INetEvent : public JBX::IEvent {
//     public:
//         virtual void OnConnDisConnect(ITCPConnection&) {}
//     };
//
// A producer fires them:
//
//     class CNetManagerImp : public JBX::IEventProducerImpl<INetEvent, INetManager> {
//         ... FireEvent(&INetEvent::OnConnDisConnect, connection);
//
// A listener hears them as long as it has its subscription:
//
//     heard_ = network.AddEventHandler(this);
//
// Listeners are called at once, on the same thread, the one added last first. Inside an event they may come and go, and
// fire events again (ListenerList.h).
#pragma once

#include <cstdint>
#include <functional>

#include "hall/core/events/ListenerList.h"

namespace JBX {

class IEvent {
public:
    virtual ~IEvent() = default;
    virtual int GetEventVersion() const { return 1; }
    // A request that was sent with `command` got no answer in time.
    virtual void OnTimerOut(std::uint32_t /*command*/, std::int32_t /*context*/) {}
};

template <class Event>
class IEventProducer {
public:
    virtual ~IEventProducer() = default;
    virtual hall::Subscription AddEventHandler(Event* handler) = 0;  // one added before moves to the end

    // Without effect: a mark that a listener may leave with his place. No event brings it to him.
    hall::Subscription AddEventHandler(Event* handler, const void* /*param*/) {
        return AddEventHandler(handler);
    }
    void ChangeEventHandlerParam(const void* /*before*/, const void* /*now*/) {}
};

template <class Event, class Interface = IEventProducer<Event>>
class IEventProducerImpl : public Interface {
public:
    using Interface::AddEventHandler;
    hall::Subscription AddEventHandler(Event* handler) override {
        handlers_.remove(handler);
        return handlers_.add(handler);
    }

protected:
    template <class Member, class... Arguments>
    void FireEvent(Member member, Arguments&&... arguments) const {
        handlers_.lastToFirst([&](Event& handler) { std::invoke(member, handler, arguments...); });
    }

private:
    hall::ListenerList<Event> handlers_;
};

}  // namespace JBX
