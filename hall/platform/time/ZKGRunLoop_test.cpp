#include "hall/platform/time/ZKGRunLoop.h"

#include <gtest/gtest.h>

#include "clocks/TestClock.h"

namespace ZKGPlatform {
namespace {

using namespace std::chrono_literals;

struct Calls : IRunLoopObserver {
    void OnRunLoop(std::uint32_t id, std::uint64_t milliseconds) override {
        ids.push_back(id);
        waited = milliseconds;
        if (then) then(id);
    }
    std::vector<std::uint32_t> ids;
    std::uint64_t waited = 0;
    std::function<void(std::uint32_t)> then;
};

TEST(RunLoop, callsThoseWhoseTimeHasCome) {
    clocks::TestClock clock;
    ZKGRunLoop loop, other;
    Calls calls, later;
    EXPECT_EQ(loop.start(nullptr), 0u);
    const std::uint32_t always = loop.start(&calls), once = other.start(0, false, &calls);
    EXPECT_EQ(once, always + 1);
    loop.start(30, false, &later);
    loop.execute();
    loop.execute();
    other.execute();
    other.execute();
    EXPECT_EQ(calls.ids, (std::vector{always, always, once}));
    EXPECT_TRUE(later.ids.empty());
    clock += 31ms;
    loop.execute();
    loop.execute();
    EXPECT_EQ(later.ids.size(), 1u);
    EXPECT_EQ(later.waited, 31u);
}

TEST(RunLoop, mayChangeInsideItsCalls) {
    ZKGRunLoop loop;
    Calls calls;
    std::uint32_t second = 0;
    calls.then = [&](std::uint32_t id) {
        loop.stop(id);
        loop.stop(second);
        loop.start(&calls);  // its turn comes with the next pass
    };
    const std::uint32_t first = loop.start(&calls);
    second = loop.start(&calls);
    loop.execute();
    EXPECT_EQ(calls.ids, std::vector{first});
    loop.execute();
    EXPECT_EQ(calls.ids.size(), 2u);
}

}  // namespace
}  // namespace ZKGPlatform
