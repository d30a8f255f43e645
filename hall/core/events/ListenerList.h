// Listeners that may come and go while they are being called. Each keeps its subscription as a member, and is called
// as long as it has that:
//
//     hall::ListenerList<INetEvent> listeners;
//     hall::Subscription heard = listeners.add(&listener);
//
// A round calls those that stood in the list when it began; one that leaves meanwhile is skipped, one that comes waits
// for the next round. The list itself may be destroyed inside a round: the round then ends.
#pragma once

#include <algorithm>
#include <memory>
#include <ranges>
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

template <class Listener>
class ListenerList {
public:
    ListenerList() = default;
    ListenerList(const ListenerList&) = delete;
    ListenerList& operator=(const ListenerList&) = delete;
    ~ListenerList() { clear(); }

    // Behind the others. One that is there already keeps its place, and its last subscription counts.
    Subscription add(Listener* listener) {
        const std::shared_ptr<Listener> place(std::make_shared<char>(), listener);
        std::erase_if(*places_, [](const Place& old) { return old.expired(); });
        const auto known = std::ranges::find(*places_, listener, listenerAt);
        known != places_->end() ? * known = place : places_->emplace_back(place);
        return Subscription(place);
    }
    void remove(const Listener* listener) {
        std::erase_if(*places_, [&](const Place& place) { return listenerAt(place) == listener; });
    }
    void clear() { places_->clear(); }

    template <class Call>
    void firstToLast(Call&& call) const {
        round(*places_, call);
    }
    template <class Call>
    void lastToFirst(Call&& call) const {
        round(*places_ | std::views::reverse, call);
    }

private:
    using Place = std::weak_ptr<Listener>;

    static Listener* listenerAt(const Place& place) { return place.lock().get(); }

    template <class Places, class Call>
    void round(const Places& places, Call& call) const {
        std::vector<Listener*> called;
        std::ranges::transform(places, std::back_inserter(called), listenerAt);
        OutsideCall guard;
        const auto present = places_;
        for (Listener* listener : called)
            if (listener && std::ranges::count(*present, listener, listenerAt)) call(*listener);
    }

    std::shared_ptr<std::vector<Place>> places_ = std::make_shared<std::vector<Place>>();
};

}  // namespace hall
