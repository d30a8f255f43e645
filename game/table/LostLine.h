// The line to the room is lost in the middle of a game, or weak: the player reads that it is being mended, and how long
// he will still have to wait.
//
//     line.lose();       // after fifteen seconds he is asked to try again, as often as it takes
//     line.giveUp();     // the hall has: while a game runs, it is tried again by itself
//     line.awaitGame();  // it stands, and how the game stands is asked for until it is known
//     line.weaken();     // an answer is late: he reads so and plays on; on some tables he is asked then, too
//     line.find();       // the game is known, or over: nobody waits any more
#pragma once

#include <functional>
#include <optional>

#include "game/table/TurnClock.h"

namespace game {

class LostLine : public engine::Ref {
public:
    using Show = std::function<void(std::optional<int> secondsLeft)>;  // none: it is over
    enum class WhenWeak { Wait, Ask };
    LostLine(TurnClock& clock, Show show, WhenWeak whenWeak = WhenWeak::Wait)
        : clock_(clock), show_(std::move(show)), whenWeak_(whenWeak) {}

    void lose();
    void giveUp();
    void awaitGame();
    void weaken();
    void strengthen();  // the late answer has come
    void find();

private:
    static constexpr float kShortestPause = 3, kLongestPause = 20;
    enum class State { Good, Weak, Lost };

    void calm();
    void tryLater(std::function<void()> tryIt);
    void wait(State state);
    void showSeconds() const;
    void tick();
    void hideTips();
    void askToRetry();
    void retry();

    TurnClock& clock_;  // makes no sound while the line is lost
    const Show show_;
    const WhenWeak whenWeak_;
    State state_ = State::Good;
    int left_ = 0;
    float pause_ = kShortestPause;
};

}  // namespace game
