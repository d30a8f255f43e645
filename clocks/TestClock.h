// For tests: the client's time stands still as long as one of these lives, and goes on when the test says so.
//
//     clocks::TestClock clock;
//     clock += 20s;        // for hall, logger, engine, game and local servers
//     clock.set(kMoment);  // the player sets his phone's clock: the uptime stays as it is
#pragma once

#include <chrono>

#include "clocks/Clocks.h"

namespace clocks {

class TestClock {
public:
    static constexpr std::int64_t kNewYear = 1'767'225'600'000;  // 2026, UTC

    explicit TestClock(std::int64_t milliseconds = kNewYear);  // since 1970
    ~TestClock();
    TestClock(const TestClock&) = delete;
    TestClock& operator=(const TestClock&) = delete;

    void operator+=(std::chrono::milliseconds time);
    void set(std::int64_t milliseconds);
};

}  // namespace clocks
