/*
 * Checks the queue's order across threads and steps, and that calls for a lost owner are dropped.
 */
#include "engine/loop/MainQueue.h"

#include <gtest/gtest.h>

#include <thread>

namespace engine {
namespace {

TEST(MainQueue, RunsInPostingOrderInALaterFrame) {
    MainQueue queue;
    std::vector<int> ran;
    std::thread([&] {
        for (int i = 0; i < 3; ++i) queue.post([&, i] { ran.push_back(i); });
    }).join();
    // The first step runs only the outer call, so 4 comes with the second.
    queue.post([&] { queue.post([&] { ran.push_back(4); }); });
    EXPECT_TRUE(ran.empty());
    queue.step();
    EXPECT_EQ(ran, (std::vector{0, 1, 2}));
    queue.step();
    EXPECT_EQ(ran, (std::vector{0, 1, 2, 4}));
}

TEST(MainQueue, DropsWhatIsForTheDead) {
    MainQueue queue;
    int calls = 0;
    auto owner = make<Ref>();
    queue.post(Weak<Ref>(owner), [&](Ref&) { ++calls; });
    queue.step();
    queue.post(Weak<Ref>(owner), [&](Ref&) { ++calls; });
    // The call is queued already, so the owner has to be looked up when it runs, not when it is
    // posted.
    owner = nullptr;
    queue.step();
    EXPECT_EQ(calls, 1);
}

}  // namespace
}  // namespace engine
