/*
 * Collects calls under a lock and runs them outside it, one batch for each step.
 */
#include "engine/loop/MainQueue.h"

#include "engine/base/Single.h"

namespace engine {

void MainQueue::post(std::function<void()> call) {
    if (!call) return;
    std::lock_guard guard(lock_);
    posted_.push_back(std::move(call));
}

void MainQueue::step() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard guard(lock_);
        // With the batch taken out, a call may post again without a deadlock; what it posts waits
        // for the next step.
        calls.swap(posted_);
    }
    for (auto& call : calls) call();
}

void MainQueue::reset() {
    std::vector<std::function<void()>> dropped;  // destroyed after the lock is free: calls may hold anything
    std::lock_guard guard(lock_);
    dropped.swap(posted_);
}

MainQueue& mainQueue() {
    return single<MainQueue>();
}

}  // namespace engine
