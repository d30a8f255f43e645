#include "hall/platform/threads/Worker.h"

#include <gtest/gtest.h>

#include <atomic>
#include <future>

using namespace std::chrono_literals;
using ZKGPlatform::Worker;

namespace {

void waitForAllBefore(Worker& thread) {
    std::promise<void> reached;
    thread.Post([&] { reached.set_value(); });
    reached.get_future().wait();
}

TEST(Worker, losesNoTaskOfTwoProducers) {
    constexpr int each = 50000;
    Worker worker;
    std::vector<int> seen[2];
    auto produce = [&](int producer) {
        for (int i = 0; i < each; ++i) {
            worker.Post([&seen, producer, i] { seen[producer].push_back(i); });
            // Lets the worker run dry now and then, so that it goes to sleep while the next task comes.
            if (i % 500 == 0) std::this_thread::sleep_for(50us);
        }
    };
    std::thread other(produce, 1);
    produce(0);
    other.join();
    waitForAllBefore(worker);
    for (const auto& numbers : seen) {
        ASSERT_EQ(numbers.size(), each);
        EXPECT_TRUE(std::ranges::is_sorted(numbers));
    }
}

TEST(Worker, stopKeepsWaitingTasksForTheNextStart) {
    Worker worker;
    std::promise<void> begun;
    std::atomic<int> later = 0;
    worker.Post([&] {
        begun.set_value();
        while (!worker.IsStopping()) std::this_thread::yield();
    });
    worker.Post([&] { ++later; });
    begun.get_future().wait();
    worker.Stop();
    EXPECT_EQ(later, 0);
    waitForAllBefore(worker);
    EXPECT_EQ(later, 1);
}

// Against wake-ups that get lost between "nothing to do" and sleeping: such a loop would hang.
TEST(Worker, stopsAndStartsAtAnyMoment) {
    Worker worker;
    std::atomic<int> done = 0;
    std::atomic<bool> end = false;
    std::thread stopper([&] {
        for (int i = 0; i < 1000; ++i) worker.Stop();
        end = true;
    });
    int posted = 0;
    for (; !end; ++posted) worker.Post([&] { ++done; });
    stopper.join();
    waitForAllBefore(worker);
    EXPECT_EQ(done, posted);
}

TEST(Worker, aTaskMayStopItsOwnThread) {
    Worker worker;
    std::promise<void> stopped;
    worker.Post([&] {
        worker.Stop();
        stopped.set_value();
    });
    stopped.get_future().wait();
    worker.Stop();
    waitForAllBefore(worker);
}

TEST(Worker, regularTaskRunsWithoutPostsAndBesideThem) {
    Worker worker;
    std::promise<void> thrice;
    std::atomic<int> runs = 0;
    std::function<void()> repost = [&] { worker.Post(repost); };
    worker.Post(repost);  // the list is never empty
    worker.Every(1ms, [&] {
        if (++runs == 3) thrice.set_value();
    });
    thrice.get_future().wait();
    worker.Stop();
}

}  // namespace
