#include "hall/platform/threads/ZKGThread.h"

#include <sched.h>

namespace ZKGPlatform {
namespace {

const pthread_t mainThread = pthread_self();

int priorityOf(ZKGThread::EPriority level) {
    const int highest = sched_get_priority_max(SCHED_RR);
    return level == ZKGThread::Highest ? highest : int(level) * (highest / 8);
}

bool create(pthread_t& thread, ZKGThread::EPriority level, void* (*routine)(void*), void* self) {
    if (level >= ZKGThread::Lowest && level <= ZKGThread::Highest) {
        pthread_attr_t attributes;
        pthread_attr_init(&attributes);
        const sched_param priority{.sched_priority = priorityOf(level)};
        pthread_attr_setinheritsched(&attributes, PTHREAD_EXPLICIT_SCHED);
        pthread_attr_setschedpolicy(&attributes, SCHED_RR);
        pthread_attr_setschedparam(&attributes, &priority);
        const bool isThere = pthread_create(&thread, &attributes, routine, self) == 0;
        pthread_attr_destroy(&attributes);
        if (isThere) return true;
    }
    return pthread_create(&thread, nullptr, routine, self) == 0;
}

}  // namespace

bool ZKGThread::Start(EPriority level) {
    std::lock_guard lock(mutex_);
    if (alive_) return false;
    if (joinable_) pthread_detach(thread_);
    alive_ = running_ = joinable_ = create(thread_, level, ThreadRoutine, this);
    return alive_;
}

void* ZKGThread::ThreadRoutine(void* self) {
    auto& thread = *static_cast<ZKGThread*>(self);
    const int result = thread.Run();
    std::lock_guard lock(thread.mutex_);
    if (result == 0 && std::exchange(thread.joinable_, false)) pthread_detach(pthread_self());
    thread.alive_ = thread.running_ = false;
    return nullptr;
}

void ZKGThread::Terminate() {
    std::lock_guard lock(mutex_);
    running_ = suspended_ = false;
    resumed_.notify_all();
}

bool ZKGThread::IsRunning() const {
    std::lock_guard lock(mutex_);
    return running_;
}

bool ZKGThread::Suspend() {
    std::unique_lock lock(mutex_);
    suspended_ = running_;  // after `Terminate` nobody would wake it
    resumed_.wait(lock, [this] { return !suspended_; });
    return true;
}

bool ZKGThread::Resume() {
    std::lock_guard lock(mutex_);
    suspended_ = false;
    resumed_.notify_all();
    return true;
}

bool ZKGThread::Wait() {
    std::unique_lock lock(mutex_);
    if (!joinable_ || pthread_equal(thread_, pthread_self())) return false;
    joinable_ = false;
    const pthread_t thread = thread_;
    lock.unlock();
    return pthread_join(thread, nullptr) == 0;
}

void ZKGThread::Release() {
    std::lock_guard lock(mutex_);
    if (std::exchange(joinable_, false)) pthread_detach(thread_);
}

bool ZKGThread::isCurrent() const {
    std::lock_guard lock(mutex_);
    return alive_ && pthread_equal(thread_, pthread_self());
}

pthread_t ZKGThread::GetMainThreadID() {
    return mainThread;
}

}  // namespace ZKGPlatform
