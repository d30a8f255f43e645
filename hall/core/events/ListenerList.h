// Listeners that may come and go while they are being called. Each keeps its subscription as a member, and is called
// as long as it has that:
//
//     hall::ListenerList<INetEvent> listeners;
//     hall::Subscription heard = listeners.add(&listener);
//
// A round calls those that stood in the list when it began; one that leaves meanwhile is skipped, one that comes waits
// for the next round. The list itself may be destroyed inside a round: the round then ends.
#pragma once

#include <memory>
#include <vector>

#include "hall/core/events/Retirement.h"

namespace hall {

// A listener's place in a list. It ends with this object, or when another one is assigned to it. The list may be gone
// before.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::shared_ptr<void> place) : place_(std::move(place)) {}
    Subscription(Subscription&&) = default;
    Subscription& operator=(Subscription&&) = default;

private:
    std::shared_ptr<void> place_;
};

// What all lists have in common. It knows its listeners by their addresses only, so that a further list of others is
// quickly compiled.
class ListenerPlaces {
public:
    ListenerPlaces();
    ListenerPlaces(const ListenerPlaces&) = delete;
    ListenerPlaces& operator=(const ListenerPlaces&) = delete;
    ~ListenerPlaces() { clear(); }

    Subscription add(void* listener);
    void remove(const void* listener);
    void clear();

    enum Order { FirstToLast, LastToFirst };
    class Round {
    public:
        Round(const ListenerPlaces& list, Order order);
        void* next();  // null: all have been called

    private:
        OutsideCall guard_;
        std::shared_ptr<const std::vector<std::weak_ptr<void>>> present_;
        std::vector<void*> called_;  // the next one last
    };

private:
    std::shared_ptr<std::vector<std::weak_ptr<void>>> places_;
};

template <class Listener>
class ListenerList {
public:
    // Behind the others. One that is there already keeps its place, and its last subscription counts.
    Subscription add(Listener* listener) { return places_.add(listener); }
    void remove(const Listener* listener) { places_.remove(listener); }
    void clear() { places_.clear(); }

    template <class Call>
    void firstToLast(Call&& call) const {
        callEach(ListenerPlaces::FirstToLast, call);
    }
    template <class Call>
    void lastToFirst(Call&& call) const {
        callEach(ListenerPlaces::LastToFirst, call);
    }

private:
    template <class Call>
    void callEach(ListenerPlaces::Order order, Call& call) const {
        ListenerPlaces::Round round(places_, order);
        while (void* listener = round.next()) call(*static_cast<Listener*>(listener));
    }

    ListenerPlaces places_;
};

}  // namespace hall
