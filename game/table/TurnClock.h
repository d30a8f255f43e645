// The clock of the player who is to move. It stands over his head and counts twenty seconds down, or what the server says:
//
//     clock.start(seat);            // his turn begins
//     clock.adjust(seat, 12);       // the server counts as well, and knows better
//     clock.stop();                 // nobody is to move
//     clock.hush(true);             // while the line is lost: it counts on in silence
//
// When my own time has run out, `onTimeOut` is called, once a turn.
#pragma once

#include <functional>
#include <optional>

#include "engine/base/Ref.h"

namespace game {

class TurnClock : public engine::Ref {
public:
    static constexpr int kStepTime = 20;

    // Nothing left to show: it isn't his turn any more.
    using Show = std::function<void(int seat, std::optional<int> secondsLeft)>;
    struct Hurry {  // how many of my own seconds are left then
        int ticksFrom = 9, tremblesAt = 5;
    };

    explicit TurnClock(Show show, std::function<void()> onTimeOut = [] {}) : TurnClock(show, onTimeOut, {}) {}
    TurnClock(Show show, std::function<void()> onTimeOut, Hurry hurry)
        : show_(std::move(show)), onTimeOut_(std::move(onTimeOut)), hurry_(hurry) {}

    void start(int seat, int secondsLeft = kStepTime);
    void adjust(int seat, int secondsLeft);
    void stop();
    void hush(bool on);
    bool isTicking() const { return ticks_; }  // aloud, for my time runs out

private:
    bool isMine() const { return seat_ == 0; }
    void run();
    void tick();
    void tell();
    void warn();

    const Show show_;
    const std::function<void()> onTimeOut_;
    const Hurry hurry_;
    std::optional<int> seat_;  // whose turn it is
    int left_ = 0;
    bool ticks_ = false;
    bool isHushed_ = false;
};

}  // namespace game
