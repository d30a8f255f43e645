/*
 * Plays the Java half of the timer through a function table, so that the tests decide when a timer
 * expires. The fixture installs its table as the host's backend and puts the former one back at
 * the end. `expire` delivers the callback with an id, and the counts read right after it rely on
 * the delivery being over when it returns.
 */
#include "hall/platform/time/ZKGTimer.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "host/FunctionTable.h"

namespace ZKGPlatform {
namespace {

constexpr std::string_view javaTimer = "com/varnok/zgame/timer/ZKGTimer";

// The Java side: hands out ids, and lets the test say when one expires.
class Timer : public testing::Test {
protected:
    // Ids begin at 1, because 0 stands for a timer that is not started.
    Timer() {
        table->add(javaTimer, "setTimer", [this](std::int32_t) { return ++lastId; });
        table->add(javaTimer, "killTimer", [](std::int32_t) {});
        before = host::use(table);
    }
    ~Timer() override { host::use(before); }

    void expire(std::uint32_t id) {
        host::deliver(javaTimer, "onTimeoutEvent", static_cast<std::int32_t>(id));
    }

    std::atomic<std::int32_t> lastId = 0;
    std::shared_ptr<host::FunctionTable> table = std::make_shared<host::FunctionTable>();
    std::shared_ptr<host::Backend> before;
};

struct Counter : ITimerObserver {
    void OnTimer(std::uint32_t id) override {
        last = id;
        ++calls;
        if (stopInCall) stopInCall->Stop();
    }
    std::atomic<std::uint32_t> last = 0;
    std::atomic<int> calls = 0;
    ZKGTimer* stopInCall = nullptr;
};

TEST_F(Timer, reachesItsOwnObserverUntilStopped) {
    Counter first, second;
    ZKGTimer one, two;
    one.SetObserver(&first);
    two.SetObserver(&second);
    ASSERT_TRUE(one.Start(100));
    ASSERT_TRUE(two.Start(100));
    const std::uint32_t id = one.GetTimerID();
    expire(id);
    expire(id);
    EXPECT_EQ(first.calls, 2);
    EXPECT_EQ(first.last, id);
    EXPECT_EQ(second.calls, 0);
    one.Stop();
    EXPECT_FALSE(one.IsValidate());
    expire(id);
    EXPECT_EQ(first.calls, 2);

    // `Stop` comes from inside the observer's call here, so it must not wait for that very call to
    // end.
    second.stopInCall = &two;
    expire(two.GetTimerID());
    EXPECT_FALSE(two.IsValidate());
}

TEST_F(Timer, doesNotStartWithoutJavaSide) {
    host::use(nullptr);
    ZKGTimer timer;
    EXPECT_FALSE(timer.Start(100));
    timer.Stop();
}

TEST_F(Timer, isNotLostWhenItExpiresWhileItStarts) {
    std::thread java;
    // The expiry of id 7 sets out on another thread before `setTimer` has returned the 7, so it
    // can arrive while `Start` does not know its id yet. It must still be counted once.
    table->add(javaTimer, "setTimer", [&](std::int32_t) {
        java = std::thread([this] { expire(7); });
        std::this_thread::sleep_for(std::chrono::milliseconds(5));  // time enough to come too early
        return std::int32_t{7};
    });
    Counter counter;
    ZKGTimer timer;
    timer.SetObserver(&counter);
    ASSERT_TRUE(timer.Start(0));
    // Joined before the count is read, so the delivery is over by then.
    java.join();
    EXPECT_EQ(counter.calls, 1);
}

struct Slow : ITimerObserver {
    void OnTimer(std::uint32_t) override {
        underWay = true;
        for (int i = 0; i < 10; ++i) std::this_thread::yield();
        underWay = false;
    }
    std::atomic<bool> underWay = false;
};

TEST_F(Timer, noCallIsLeftWhenStopReturns) {
    std::atomic<bool> end = false;
    // Expires the latest id without pause, so that calls keep coming while the main thread stops
    // and destroys timers.
    std::thread java([&] {
        while (!end) expire(static_cast<std::uint32_t>(lastId.load()));
    });
    for (int i = 0; i < 500; ++i) {
        auto observer = std::make_unique<Slow>();  // dies right after `Stop`
        ZKGTimer timer;
        timer.SetObserver(observer.get());
        timer.Start(0);
        while (!observer->underWay) std::this_thread::yield();
        // The loop above has seen a call begin, so `Stop` often has to wait for one that is still
        // running.
        timer.Stop();
        EXPECT_FALSE(observer->underWay);
    }
    end = true;
    java.join();
}

}  // namespace
}  // namespace ZKGPlatform
