// A thread for a class of its own kind, which puts the work into `Run`:
//
//     class Counter : public ZKGThread {
//         int Run() override { while (IsRunning()) ++count; return 1; }
//     };
//     counter.Start();
//     counter.Terminate();
//     counter.Wait();
//
// Nothing ends a `Run` from outside: it looks now and then whether `Terminate` was called. The object must outlive
// its thread. Who only has tasks to run in the background takes a Worker.
#pragma once

#include <pthread.h>

#include <condition_variable>
#include <mutex>

namespace ZKGPlatform {

class ZKGThread {
public:
    // Where the system refuses a level, the thread runs on the default one.
    enum EPriority { Lowest, VeryLow, Low, Normal, High, VeryHigh, Highest, Default };

    ZKGThread() = default;
    virtual ~ZKGThread() { Release(); }
    ZKGThread(const ZKGThread&) = delete;
    ZKGThread& operator=(const ZKGThread&) = delete;

    bool Start(EPriority level = Default);  // false while the thread before runs, or without a new one
    void Terminate();
    bool IsRunning() const;  // and nobody has called `Terminate`

    // For the thread itself: waits until `Resume` or `Terminate`. A `Resume` that came before is not remembered.
    bool Suspend();
    bool Resume();

    // Waits for the end. False when there is nobody to wait for: never started, released, ended with 0, or oneself.
    bool Wait();
    void Release();  // nobody is going to wait

    static pthread_t GetMainThreadID();  // the thread that loaded the library
    static pthread_t GetCurrentThreadID() { return pthread_self(); }

protected:
    virtual int Run() = 0;  // 0: it needs nobody to wait for it
    bool isCurrent() const;

private:
    static void* ThreadRoutine(void* self);

    mutable std::mutex mutex_;  // guards all below
    std::condition_variable resumed_;
    pthread_t thread_{};
    bool joinable_ = false;
    bool alive_ = false;
    bool running_ = false;
    bool suspended_ = false;
};

}  // namespace ZKGPlatform
