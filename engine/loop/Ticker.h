// Timers of the main thread. A timer belongs to an owner and has a key, named after what it does:
//
//     ticker().every(this, "updateTime", 1.0f, [this](float) { showTime(); });
//     ticker().cancel(this, "updateTime");
//
// - The first call comes after a full interval; an interval of 0 means every frame.
// - Starting a timer that runs already changes nothing. To restart one, cancel it first.
// - It ends with its owner, and stands still while the owner is not `ticking()` (a node off stage).
// - A call may cancel its own timer, start others, or release its owner.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/base/Ref.h"

namespace engine {

class Ticker {
public:
    using Call = std::function<void(float elapsed)>;

    Ticker();
    ~Ticker();

    void every(Ref* owner, std::string_view key, float seconds, Call call);
    void once(Ref* owner, std::string_view key, float seconds, Call call);
    // `repeats` + 1 calls in all.
    void times(Ref* owner, std::string_view key, float seconds, int repeats, Call call);

    void cancel(Ref* owner, std::string_view key);
    void cancelAll(Ref* owner);
    bool runs(const Ref* owner, std::string_view key) const;

    void step(float seconds);  // the stage calls it once a frame
    void reset();

private:
    struct Timer;
    void start(Ref* owner, std::string_view key, float seconds, int calls, Call call);
    struct State;
    std::unique_ptr<State> state_;
};

Ticker& ticker();

}  // namespace engine
