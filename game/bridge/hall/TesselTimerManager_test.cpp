/*
 * Drives the timers by hand, with the fixture as their handler: it writes down the number of each
 * timer that fires, then runs an optional action that may change the timers. Seconds pass by calls
 * of UpdateTimer, short periods by a test clock.
 */
#include "game/bridge/hall/TesselTimerManager.h"

#include <gtest/gtest.h>

#include "clocks/TestClock.h"

namespace game {
namespace {

using namespace std::chrono_literals;

struct TesselTimerManagerTest : testing::Test, SorvGame::ITimerEventHandler {
    void OnTimer(std::uint32_t id) override {
        fired += std::to_string(id) + " ";
        if (action) action(id);
    }
    // A bar closes each second: "2 5 | " means that both fired in one, 2 first.
    std::string ticks(int count) {
        while (count-- > 0) manager.UpdateTimer(), fired += "| ";
        return std::exchange(fired, {});
    }

    TesselTimerManager manager;
    std::function<void(std::uint32_t id)> action;
    std::string fired;
};

TEST_F(TesselTimerManagerTest, CountsWholeSecondsInTheOrderOfTheNumbers) {
    // 3900 ms is cut to 3 seconds, so 5 fires in the third and the sixth.
    manager.AddTimer(5, 3900ms, this);
    manager.AddTimer(2, 1999ms, this);
    EXPECT_EQ(ticks(6), "2 | 2 | 2 5 | 2 | 2 | 2 5 | ");
    manager.DeleteTimer(2);
    EXPECT_EQ(ticks(2), "| | ");
    manager.AddTimer(5, 3000ms, this);  // begins anew
    EXPECT_EQ(ticks(3), "| | 5 | ");

    ticks(2);
    // One second was left; firing by hand sets the count back to 3.
    manager.OnTimerEvent(5);  // ahead of its time
    manager.AddTimer(7, 1000ms, nullptr);
    EXPECT_EQ(ticks(3), "5 | | 5 | ");
}

TEST_F(TesselTimerManagerTest, WhatIsShorterThanASecondLastsWhatItSays) {
    clocks::TestClock clock;
    manager.AddTimer(1, 300ms, this);
    EXPECT_EQ(ticks(2), "| | ") << "however soon the next second comes";
    const auto pass = [&](std::chrono::milliseconds time) {
        clock += time;
        manager.UpdateFrame();
        return std::exchange(fired, {});
    };
    EXPECT_EQ(pass(299ms), "");
    EXPECT_EQ(pass(1ms), "1 ");
    EXPECT_EQ(pass(299ms), "");
    EXPECT_EQ(pass(1ms), "1 ");
}

TEST_F(TesselTimerManagerTest, HandlersMayChangeTheTimers) {
    action = [this](std::uint32_t id) {
        manager.DeleteTimer(id);
        manager.DeleteTimer(2);
        // 3 lies behind 1 in the map, so the same pass still reaches it.
        if (id == 1) manager.AddTimer(3, 1s, this);
    };
    manager.AddTimer(1, 1s, this);
    manager.AddTimer(2, 1s, this);
    EXPECT_EQ(ticks(2), "1 3 | | ");
}

}  // namespace
}  // namespace game
