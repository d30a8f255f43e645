#include "hall/platform/threads/ZKGThread.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "hall/platform/threads/ZKGMutex.h"

using namespace std::chrono_literals;

namespace ZKGPlatform {
namespace {

struct Task : ZKGThread {
    explicit Task(std::function<int()> work) : work(std::move(work)) {}
    ~Task() override { Wait(); }
    int Run() override {
        isMain = pthread_equal(GetCurrentThreadID(), GetMainThreadID()) != 0;
        return work();
    }
    const std::function<int()> work;
    std::atomic<bool> isMain = true;
};

TEST(ZKGThread, whatItsRunAnswersDecidesWhetherItIsWaitedFor) {
    EXPECT_TRUE(pthread_equal(ZKGThread::GetCurrentThreadID(), ZKGThread::GetMainThreadID()));
    Task waited([] { return -1; });
    EXPECT_FALSE(waited.Wait());
    for (const auto level : {ZKGThread::Lowest, ZKGThread::Highest, ZKGThread::Default}) {
        ASSERT_TRUE(waited.Start(level));
        EXPECT_TRUE(waited.Wait());
        EXPECT_FALSE(waited.Wait());
        EXPECT_FALSE(waited.isMain);
    }
    Task free([] { return 0; });
    ASSERT_TRUE(free.Start());
    while (free.IsRunning()) std::this_thread::yield();
    EXPECT_FALSE(free.Wait());
}

TEST(ZKGThread, sleepsUntilItIsResumedOrEnded) {
    std::atomic<int> rounds = 0;
    Task* self = nullptr;
    Task task([&] {
        while (self->IsRunning()) {
            ++rounds;
            self->Suspend();
        }
        return 1;
    });
    self = &task;
    task.Resume();  // too early to count
    ASSERT_TRUE(task.Start());
    EXPECT_FALSE(task.Start());
    while (rounds < 3) task.Resume();
    task.Terminate();  // counts, wherever the thread is
    EXPECT_TRUE(task.Wait());
}

TEST(ZKGMutex, goesToOneThreadAtATime) {
    for (const auto mode : {ZKGMutex::Recursive, ZKGMutex::NonRecursive}) {
        ZKGMutex mutex(mode);
        {
            ZKGAutoLock lock(&mutex, false);
            lock.Unlock();  // holds nothing yet
            lock.Lock();
            lock.Lock();
            EXPECT_EQ(mutex.TryLock(), mutex.IsRecursive());
            if (mutex.IsRecursive()) mutex.Unlock();
            std::thread([&] { EXPECT_FALSE(mutex.TryLock(5)); }).join();
        }
        std::thread([&] {
            EXPECT_TRUE(mutex.TryLock());
            mutex.Unlock();
        }).join();
    }
}

TEST(ZKGWaitCondition, wakesOrGivesUp) {
    ZKGMutex mutex(ZKGMutex::Recursive);
    ZKGWaitCondition come;
    bool isThere = false;
    ZKGAutoLock lock(&mutex, true);
    EXPECT_FALSE(come.Wait(nullptr));
    const auto begin = std::chrono::steady_clock::now();
    while (come.Wait(&mutex, 20)) {
    }
    EXPECT_GE(std::chrono::steady_clock::now() - begin, 20ms);

    std::thread other([&] {
        ZKGAutoLock guard(&mutex, true);
        isThere = true;
        come.WakeOne();
    });
    while (!isThere) EXPECT_TRUE(come.Wait(&mutex, 60000));
    lock.Unlock();
    other.join();
}

}  // namespace
}  // namespace ZKGPlatform
