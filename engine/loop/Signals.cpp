/*
 * Keeps listeners by name and calls them on the raising thread, without holding the lock. A raise
 * works on its own copy of the list. Removal marks each listener as gone, so that a raise under
 * way skips those it hasn't reached.
 */
#include "engine/loop/Signals.h"

#include <atomic>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "engine/base/Single.h"

namespace engine {

struct Signals::State {
    struct Listener {
        explicit Listener(Handler h) : handler(std::move(h)) {}
        Handler handler;
        // Read without the lock while another thread may set it, so it is atomic.
        std::atomic<bool> gone = false;
    };
    using Listeners = std::vector<std::shared_ptr<Listener>>;

    std::mutex lock;
    std::map<std::string, Listeners, std::less<>> byName;
};

Signals::Signals() : state_(std::make_unique<State>()) {}
Signals::~Signals() = default;

void Signals::listen(std::string_view name, Handler handler) {
    // An empty function would throw when called.
    if (!handler) return;
    std::lock_guard guard(state_->lock);
    state_->byName[std::string(name)].push_back(std::make_shared<State::Listener>(std::move(handler)));
}

void Signals::removeAll(std::string_view name) {
    State::Listeners dropped;  // destroyed after the lock is free: handlers may hold anything
    std::lock_guard guard(state_->lock);
    const auto found = state_->byName.find(name);
    if (found == state_->byName.end()) return;
    dropped.swap(found->second);
    for (auto& listener : dropped) listener->gone = true;
}

void Signals::raise(std::string_view name, const std::any& payload) {
    State::Listeners called;
    {
        std::lock_guard guard(state_->lock);
        const auto found = state_->byName.find(name);
        // Copies shared pointers, so a handler that removes itself lives on until its call ends;
        // listeners added meanwhile wait for the next raise.
        if (found != state_->byName.end()) called = found->second;
    }
    for (auto& listener : called)
        if (!listener->gone) listener->handler(payload);
}

void Signals::reset() {
    decltype(State::byName) dropped;
    std::lock_guard guard(state_->lock);
    dropped.swap(state_->byName);
    for (auto& [name, listeners] : dropped)
        for (auto& listener : listeners) listener->gone = true;
}

Signals& signals() {
    return single<Signals>();
}

}  // namespace engine
