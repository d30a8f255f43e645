// A worker thread: it runs the tasks that are posted to it, in their order, and sleeps while there are none.
//
//     Worker worker;
//     worker.Every(10s, [this] { writeLines(); });
//     worker.Post([this] { removeOldFiles(); });
//     ...
//     worker.Stop();  // from here on nothing runs
//
// All functions may be called from any thread, also from a task.
#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>

#include "hall/platform/threads/ZKGThread.h"

namespace ZKGPlatform {

class Worker : ZKGThread {
public:
    using Task = std::function<void()>;

    Worker() = default;
    ~Worker() override;  // stops; tasks still waiting are dropped. Not from a task.

    // Starts the thread if need be. False when the system gives none: the task then waits for the next
    // `Post`.
    bool Post(Task task);

    // Runs the task again and again, with so much time between. There is one at a time: the next replaces it.
    bool Every(std::chrono::milliseconds interval, Task task);

    // Waits for the running task to end, and the thread with it; a task that stops its own thread just
    // returns afterwards. Tasks in the list, and those posted meanwhile, stay there until the next `Post` or
    // `Every`.
    void Stop();

    // Whether somebody waits in `Stop`: a long task looks now and then and returns early.
    bool IsStopping() const;

private:
    bool rouse();
    int Run() override;
    void perform(std::unique_lock<std::mutex>& lock, Task task);

    mutable std::mutex mutex_;  // guards all below
    std::condition_variable wake_;
    std::condition_variable ended_;
    bool running_ = false;
    unsigned runs_ = 0;  // how often the thread was started
    bool stopping_ = false;
    std::deque<Task> tasks_;
    Task regular_;
    std::chrono::milliseconds interval_{};
    std::chrono::steady_clock::time_point due_;
};

}  // namespace ZKGPlatform
