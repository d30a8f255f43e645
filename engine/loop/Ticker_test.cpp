/*
 * Drives a ticker of its own by hand, in frames of a thirtieth of a second, and counts the calls.
 * Thirty frames make a second, and no test waits for real time. The cases cover intervals, double
 * starts, owners that sleep or die, and handlers that change the timers during a step.
 */
#include "engine/loop/Ticker.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

struct Owner : Ref {
    bool ticking() const override { return awake; }
    bool awake = true;
};

struct TickerTest : testing::Test {
    Ticker ticker;
    Own<Owner> owner = make<Owner>();
    int calls = 0;
    Ticker::Call count = [this](float) { ++calls; };

    void frames(int n) {
        while (n-- > 0) ticker.step(1 / 30.f);
    }
};

TEST_F(TickerTest, CallsAfterFullIntervals) {
    struct {
        const char* what;
        std::function<void()> start;
        // Running totals: two repeats make three calls, at 1, 2 and 3 seconds, so the fourth
        // second adds none.
        std::vector<int> callsAfterSeconds;
    } const cases[] = {
        {"every second", [&] { ticker.every(owner.get(), "t", 1, count); }, {1, 2, 3, 4}},
        {"every frame", [&] { ticker.every(owner.get(), "t", 0, count); }, {30, 60, 90, 120}},
        {"once", [&] { ticker.once(owner.get(), "t", 2, count); }, {0, 1, 1, 1}},
        {"two repeats", [&] { ticker.times(owner.get(), "t", 1, 2, count); }, {1, 2, 3, 3}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // The cases share one owner and key, so a timer left running would make the next start do
        // nothing.
        ticker.reset();
        calls = 0;
        c.start();
        std::vector<int> seen;
        for (std::size_t second = 0; second < c.callsAfterSeconds.size(); ++second) {
            frames(30);
            seen.push_back(calls);
        }
        EXPECT_EQ(seen, c.callsAfterSeconds);
    }
}

TEST_F(TickerTest, StartingARunningTimerKeepsIt) {
    ticker.once(owner.get(), "t", 1, count);
    frames(20);
    // The first timer has 10 frames left; the 200 after them would be enough for this one's 5
    // seconds, had it been taken.
    ticker.once(owner.get(), "t", 5, [&](float) { calls += 100; });
    frames(10);
    EXPECT_EQ(calls, 1);
    frames(200);
    EXPECT_EQ(calls, 1) << "the second one runs beside it";
}

TEST_F(TickerTest, TellsTheTimeSinceTheLastCall) {
    float elapsed = 0;
    // The first call comes after frame 2 with 0.067 s. The time over counts towards the next,
    // which comes after frame 3 with 0.033 s.
    ticker.every(owner.get(), "t", 0.05f, [&](float seconds) { elapsed += seconds; });
    frames(30);
    EXPECT_NEAR(elapsed, 1, 1e-3);
}

TEST_F(TickerTest, StandsStillWithItsOwnerAndEndsWithIt) {
    ticker.every(owner.get(), "t", 0, count);
    owner->awake = false;
    frames(5);
    EXPECT_EQ(calls, 0);
    owner->awake = true;
    frames(1);
    EXPECT_EQ(calls, 1);
    owner = nullptr;  // not yet destroyed
    frames(1);
    releasePool().drain();
    frames(1);
    EXPECT_EQ(calls, 1);
}

TEST_F(TickerTest, ACallMayChangeTheTimers) {
    const auto other = make<Owner>();
    ticker.every(owner.get(), "self", 0, [&](float) {
        ++calls;
        ticker.cancel(owner.get(), "self");
        ticker.cancel(owner.get(), "unknown");
        ticker.cancelAll(other.get());
        ticker.every(owner.get(), "new", 0, [&](float) { calls += 10; });
    });
    // Stands behind "self" and is cancelled in the very step that would have called it. The new
    // timer waits for the second frame, which makes 1 + 10.
    ticker.every(other.get(), "cancelled", 0, [&](float) { calls += 100; });
    frames(1);
    EXPECT_EQ(calls, 1);
    frames(1);
    EXPECT_EQ(calls, 11);
}

TEST_F(TickerTest, TheLastCallMayStartItsTimerAnew) {
    std::function<void(float)> again = [&](float) {
        // The timer has left the list before its last call, so `once` doesn't take it for a
        // running one.
        if (++calls < 3) ticker.once(owner.get(), "t", 0, again);
    };
    ticker.once(owner.get(), "t", 0, again);
    frames(5);
    EXPECT_EQ(calls, 3);
}

}  // namespace
}  // namespace engine
