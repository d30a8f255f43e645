// A lock for several threads, a guard that gives it back, and a condition to wait for under it:
//
//     ZKGMutex mutex(ZKGMutex::Recursive);
//     ZKGWaitCondition come;
//     ...
//     ZKGAutoLock lock(&mutex, true);
//     while (list.empty())
//         if (!come.Wait(&mutex, 1500)) return;
#pragma once

#include <pthread.h>

namespace ZKGPlatform {

class ZKGMutex {
public:
    enum RecursionMode { NonRecursive = 0, Recursive = 1 };  // whether its holder may take it again

    explicit ZKGMutex(RecursionMode mode);
    ~ZKGMutex();
    ZKGMutex(const ZKGMutex&) = delete;
    ZKGMutex& operator=(const ZKGMutex&) = delete;

    void Lock() { pthread_mutex_lock(&mutex_); }
    void Unlock() { pthread_mutex_unlock(&mutex_); }
    bool TryLock(unsigned milliseconds = 0);  // false when it was not to be had in that time
    bool IsRecursive() const { return mode_ == Recursive; }

private:
    friend class ZKGWaitCondition;

    const RecursionMode mode_;
    pthread_mutex_t mutex_;
};

// Of one thread. What it holds it takes no second time, and what it doesn't hold it leaves alone.
class ZKGAutoLock {
public:
    ZKGAutoLock(ZKGMutex* mutex, bool lockNow) : mutex_(mutex) {
        if (lockNow) Lock();
    }
    ~ZKGAutoLock() { Unlock(); }
    ZKGAutoLock(const ZKGAutoLock&) = delete;
    ZKGAutoLock& operator=(const ZKGAutoLock&) = delete;

    void Lock() {
        if (!locked_) mutex_->Lock();
        locked_ = true;
    }
    void Unlock() {
        if (locked_) mutex_->Unlock();
        locked_ = false;
    }

private:
    ZKGMutex* const mutex_;
    bool locked_ = false;
};

class ZKGWaitCondition {
public:
    static constexpr unsigned Forever = 0xFFFFFFFF;

    ZKGWaitCondition();
    ~ZKGWaitCondition() { pthread_cond_destroy(&condition_); }
    ZKGWaitCondition(const ZKGWaitCondition&) = delete;
    ZKGWaitCondition& operator=(const ZKGWaitCondition&) = delete;

    // Gives the mutex up while it waits; the caller holds it once. True when it was woken, which may also happen for
    // no reason: look at what you wait for.
    bool Wait(ZKGMutex* mutex, unsigned milliseconds = Forever);
    void WakeAll() { pthread_cond_broadcast(&condition_); }
    void WakeOne() { pthread_cond_signal(&condition_); }

private:
    pthread_cond_t condition_;
};

}  // namespace ZKGPlatform
