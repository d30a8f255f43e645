/*
 * Keeps a list of observers for each notice name and calls them on the spot when it is posted.
 * Observers are held weakly: a dead one may stay listed until a later registration for that name
 * sweeps it out, and a post steps over it. Handlers may change a list while a post walks it, hence
 * the SafeList.
 */
#include "engine/loop/Notices.h"

#include <map>
#include <string>

#include "engine/base/SafeList.h"
#include "engine/base/Single.h"

namespace engine {

struct Notices::State {
    struct Observer {
        Weak<Ref> who;
        Hear hear;
    };
    using Observers = SafeList<Observer>;
    std::map<std::string, Observers, std::less<>> byName;

    static auto is(const Ref* who) {
        return [who](const Observer& observer) { return observer.who.get() == who; };
    }
};

Notices::Notices() : state_(std::make_unique<State>()) {}
Notices::~Notices() = default;

void Notices::add(Ref* observer, std::string_view name, Hear hear) {
    if (!observer) return;
    auto& observers = state_->byName[std::string(name)];
    observers.removeIf(State::is(nullptr));  // who died without leaving
    if (!observers.find(State::is(observer))) observers.add({observer, std::move(hear)});
}

void Notices::remove(Ref* observer, std::string_view name) {
    const auto found = state_->byName.find(name);
    if (observer && found != state_->byName.end()) found->second.removeIf(State::is(observer));
}

void Notices::removeAll(Ref* observer) {
    if (!observer) return;
    for (auto& [name, observers] : state_->byName) observers.removeIf(State::is(observer));
}

void Notices::post(std::string_view name, const void* carried) {
    const auto found = state_->byName.find(name);
    if (found == state_->byName.end()) return;
    found->second.each([&](State::Observer& observer) {
        // An earlier handler in this same post may have released this observer.
        if (observer.who) observer.hear(carried);
    });
}

void Notices::reset() {
    // Empties the lists but leaves them in the map, since a handler may call this while `post`
    // still walks one.
    for (auto& [name, observers] : state_->byName) observers.clear();
}

Notices& notices() {
    return single<Notices>();
}

}  // namespace engine
