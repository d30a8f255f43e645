#include "hall/core/events/ListenerList.h"

#include <algorithm>

namespace hall {
namespace {

void* listenerAt(const std::weak_ptr<void>& place) {
    return place.lock().get();
}

}  // namespace

ListenerPlaces::ListenerPlaces() : places_(std::make_shared<std::vector<std::weak_ptr<void>>>()) {}

Subscription ListenerPlaces::add(void* listener) {
    const std::shared_ptr<void> place(std::make_shared<char>(), listener);
    std::erase_if(*places_, [](const auto& old) { return old.expired(); });
    const auto known = std::ranges::find(*places_, listener, listenerAt);
    known != places_->end() ? * known = place : places_->emplace_back(place);
    return Subscription(place);
}

void ListenerPlaces::remove(const void* listener) {
    std::erase_if(*places_, [&](const auto& place) { return listenerAt(place) == listener; });
}

void ListenerPlaces::clear() {
    places_->clear();
}

ListenerPlaces::Round::Round(const ListenerPlaces& list, Order order) : present_(list.places_) {
    for (const auto& place : *present_) called_.push_back(listenerAt(place));
    if (order == FirstToLast) std::ranges::reverse(called_);
}

void* ListenerPlaces::Round::next() {
    while (!called_.empty()) {
        void* listener = called_.back();
        called_.pop_back();
        if (listener && std::ranges::count(*present_, listener, listenerAt)) return listener;
    }
    return nullptr;
}

}  // namespace hall
