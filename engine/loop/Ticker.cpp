#include "engine/loop/Ticker.h"

#include <algorithm>
#include <string>

#include "engine/base/SafeList.h"
#include "engine/base/Single.h"

namespace engine {
namespace {

constexpr int kForever = -1;
// Thirty frames of a thirtieth are a second, whatever the last digits say.
constexpr double kSlack = 1e-4;

}  // namespace

struct Ticker::Timer {
    Weak<Ref> owner;
    std::string key;
    double interval;
    int calls;  // still to come
    Call call;
    double due = interval;
    float elapsed = 0;  // since the last call

    bool is(const Ref* who, std::string_view name) const { return owner.get() == who && key == name; }
};

struct Ticker::State {
    SafeList<Timer> timers;
};

Ticker::Ticker() : state_(std::make_unique<State>()) {}
Ticker::~Ticker() = default;

void Ticker::every(Ref* owner, std::string_view key, float seconds, Call call) {
    start(owner, key, seconds, kForever, std::move(call));
}

void Ticker::once(Ref* owner, std::string_view key, float seconds, Call call) {
    start(owner, key, seconds, 1, std::move(call));
}

void Ticker::times(Ref* owner, std::string_view key, float seconds, int repeats, Call call) {
    start(owner, key, seconds, std::max(repeats, 0) + 1, std::move(call));
}

void Ticker::start(Ref* owner, std::string_view key, float seconds, int calls, Call call) {
    if (!owner || !call || runs(owner, key)) return;
    state_->timers.add({owner, std::string(key), std::max(seconds, 0.f), calls, std::move(call)});
}

void Ticker::cancel(Ref* owner, std::string_view key) {
    if (owner) state_->timers.removeIf([&](const Timer& timer) { return timer.is(owner, key); });
}

void Ticker::cancelAll(Ref* owner) {
    if (owner) state_->timers.removeIf([&](const Timer& timer) { return timer.owner.get() == owner; });
}

bool Ticker::runs(const Ref* owner, std::string_view key) const {
    return owner && state_->timers.find([&](const Timer& timer) { return timer.is(owner, key); });
}

void Ticker::step(float seconds) {
    state_->timers.removeIf([](const Timer& timer) { return !timer.owner; });
    state_->timers.each([&](Timer& timer) {
        const Ref* owner = timer.owner.get();
        if (!owner || !owner->ticking()) return;
        timer.elapsed += seconds;
        timer.due -= seconds;
        if (timer.due > kSlack) return;

        // What a long frame has missed is not made up for: a timer is called once a frame at most.
        timer.due = std::max(timer.due + timer.interval, 0.0);
        // The last call finds its timer gone already, so that it may start it anew.
        if (timer.calls != kForever && --timer.calls == 0)
            state_->timers.removeIf([&](const Timer& other) { return &other == &timer; });
        timer.call(std::exchange(timer.elapsed, 0.f));
    });
}

void Ticker::reset() {
    state_->timers.clear();
}

Ticker& ticker() {
    return single<Ticker>();
}

}  // namespace engine
