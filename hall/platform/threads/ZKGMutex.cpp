#include "hall/platform/threads/ZKGMutex.h"

#include <ctime>
#include <thread>

namespace ZKGPlatform {

ZKGMutex::ZKGMutex(RecursionMode mode) : mode_(mode) {
    pthread_mutexattr_t attributes;
    pthread_mutexattr_init(&attributes);
    pthread_mutexattr_settype(&attributes, IsRecursive() ? PTHREAD_MUTEX_RECURSIVE : PTHREAD_MUTEX_NORMAL);
    pthread_mutex_init(&mutex_, &attributes);
    pthread_mutexattr_destroy(&attributes);
}

ZKGMutex::~ZKGMutex() {
    pthread_mutex_destroy(&mutex_);
}

bool ZKGMutex::TryLock(unsigned milliseconds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(milliseconds);
    while (pthread_mutex_trylock(&mutex_) != 0) {
        if (std::chrono::steady_clock::now() >= end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

// By a clock that nobody sets: a change of the date makes no wait longer.
ZKGWaitCondition::ZKGWaitCondition() {
    pthread_condattr_t attributes;
    pthread_condattr_init(&attributes);
    pthread_condattr_setclock(&attributes, CLOCK_MONOTONIC);
    pthread_cond_init(&condition_, &attributes);
    pthread_condattr_destroy(&attributes);
}

bool ZKGWaitCondition::Wait(ZKGMutex* mutex, unsigned milliseconds) {
    if (!mutex) return false;
    if (milliseconds == Forever) return pthread_cond_wait(&condition_, &mutex->mutex_) == 0;
    timespec end{};
    clock_gettime(CLOCK_MONOTONIC, &end);
    const long nanoseconds = end.tv_nsec + long(milliseconds % 1000) * 1'000'000;
    end.tv_sec += milliseconds / 1000 + nanoseconds / 1'000'000'000;
    end.tv_nsec = nanoseconds % 1'000'000'000;
    return pthread_cond_timedwait(&condition_, &mutex->mutex_, &end) == 0;
}

}  // namespace ZKGPlatform
