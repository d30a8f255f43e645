#include "hall/platform/threads/Worker.h"

namespace ZKGPlatform {

Worker::~Worker() {
    Stop();
    Wait();
}

bool Worker::Post(Task task) {
    std::lock_guard lock(mutex_);
    tasks_.push_back(std::move(task));
    return rouse();
}

bool Worker::Every(std::chrono::milliseconds interval, Task task) {
    std::lock_guard lock(mutex_);
    regular_ = std::move(task);
    interval_ = interval;
    due_ = std::chrono::steady_clock::now() + interval;
    return !regular_ || rouse();
}

void Worker::Stop() {
    std::unique_lock lock(mutex_);
    if (!running_) return;
    stopping_ = true;
    wake_.notify_one();
    if (isCurrent()) return;
    // A `Post` may start the next run before this thread is awake again.
    ended_.wait(lock, [this, run = runs_] { return !running_ || runs_ != run; });
}

bool Worker::IsStopping() const {
    std::lock_guard lock(mutex_);
    return stopping_;
}

// Under the lock, as is all that follows.
bool Worker::rouse() {
    wake_.notify_one();
    if (running_) return true;
    // The thread before has given up the lock for good, so this wait is a short one.
    Wait();
    running_ = Start();
    if (running_) ++runs_;
    return running_;
}

int Worker::Run() {
    std::unique_lock lock(mutex_);
    while (!stopping_) {
        // The regular task comes first, or a list that never empties would keep it from running.
        if (regular_ && std::chrono::steady_clock::now() >= due_) {
            perform(lock, regular_);
            due_ = std::chrono::steady_clock::now() + interval_;
        } else if (!tasks_.empty()) {
            Task task = std::move(tasks_.front());
            tasks_.pop_front();
            perform(lock, std::move(task));
        } else if (regular_) {
            wake_.wait_until(lock, due_);
        } else {
            wake_.wait(lock);
        }
    }
    stopping_ = false;
    running_ = false;
    ended_.notify_all();
    return 1;  // the next start waits for this thread
}

void Worker::perform(std::unique_lock<std::mutex>& lock, Task task) {
    lock.unlock();
    task();
    task = nullptr;  // what it holds may call this thread when it goes
    lock.lock();
}

}  // namespace ZKGPlatform
