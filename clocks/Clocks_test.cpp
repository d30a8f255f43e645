/*
 * Checks that both clocks follow the machine, stand still or move on command under a TestClock,
 * and follow the machine again afterwards.
 */
#include "clocks/Clocks.h"

#include <gtest/gtest.h>

#include <thread>

#include "clocks/TestClock.h"

namespace clocks {
namespace {

using namespace std::chrono_literals;

TEST(Clocks, GoByTheMachineUnlessATestHoldsThem) {
    const auto begin = uptime();
    const auto wait = [] { std::this_thread::sleep_for(5ms); };
    EXPECT_NEAR(double(seconds()), double(std::time(nullptr)), 1);
    {
        TestClock clock(1'000);
        const auto held = uptime();
        wait();
        EXPECT_EQ(uptime(), held);
        clock += 2s;
        EXPECT_EQ(milliseconds(), 3'000);
        EXPECT_EQ(uptime(), held + 2'000);
        clock.set(500);
        // Whole seconds: 500 / 1000 is 0.
        EXPECT_EQ(seconds(), 0);
        EXPECT_EQ(uptime(), held + 2'000) << "whoever measures doesn't notice";
    }
    wait();
    // Two waits of 5 ms, one of them during the hold: the machine's uptime ran on beneath it.
    EXPECT_GE(uptime(), begin + 10);
    EXPECT_LT(uptime(), begin + 2'000);
    EXPECT_GT(seconds(), TestClock::kNewYear / 1000 / 2);
}

}  // namespace
}  // namespace clocks
