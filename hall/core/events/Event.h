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
// A producer offers `AddEventHandler` and `RemoveEventHandler` and fires:
//
//     class INetManager : public JBX::IEventProducer<INetEvent> { ... };
//     class CNetManagerImp : public JBX::IEventProducerImpl<INetEvent, INetManager> {
//         ... FireEvent(&INetEvent::OnConnDisConnect, connection);
//
// Listeners are called at once, on the same thread, the one added last first. They may add and remove
// listeners, themselves too, and fire events again (ListenerList.h). A listener is removed before it is
// destroyed.
#pragma once

#include <cstdint>
#include <functional>

#include "hall/core/events/ListenerList.h"

namespace JBX {

class IEvent {
public:
    virtual ~IEvent() = default;
    // A request that was sent with `command` got no answer in time.
    virtual void OnTimerOut(std::uint32_t /*command*/, std::int32_t /*context*/) {}
};

template <class Event>
class IEventProducer {
public:
    virtual ~IEventProducer() = default;
    virtual void AddEventHandler(Event* handler) = 0;  // one added before moves to the end
    virtual void RemoveEventHandler(Event* handler) = 0;
};

template <class Event, class Interface = IEventProducer<Event>>
class IEventProducerImpl : public Interface {
public:
    void AddEventHandler(Event* handler) override {
        handlers_.remove(handler);
        handlers_.append(handler);
    }
    void RemoveEventHandler(Event* handler) override { handlers_.remove(handler); }

protected:
    template <class Member, class... Arguments>
    void FireEvent(Member member, Arguments&&... arguments) const {
        handlers_.lastToFirst([&](Event& handler) { std::invoke(member, handler, arguments...); });
    }

private:
    hall::ListenerList<Event> handlers_;
};

}  // namespace JBX
