#include "hall/platform/time/ZKGRunLoop.h"

#include <atomic>

#include "clocks/Clocks.h"

namespace ZKGPlatform {
namespace {

std::atomic<std::uint32_t> lastId = 0;

}  // namespace

std::uint32_t ZKGRunLoop::start(std::uint64_t milliseconds, bool repeat, IRunLoopObserver* observer) {
    if (!observer) return 0;
    const std::uint32_t id = ++lastId;
    entries_[id] = {clocks::uptime(), milliseconds, observer, repeat};
    return id;
}

void ZKGRunLoop::execute() {
    const std::uint64_t now = clocks::uptime();
    const std::uint32_t newest = entries_.empty() ? 0 : entries_.rbegin()->first;
    for (auto next = entries_.begin(); next != entries_.end() && next->first <= newest;) {
        auto& [id, entry] = *next;
        const std::uint32_t current = id;
        const std::uint64_t passed = now - entry.lastTime;
        if (passed >= entry.interval) {
            IRunLoopObserver* observer = entry.observer;
            entry.lastTime = now;
            if (!entry.repeat) stop(current);
            observer->OnRunLoop(current, passed);
        }
        next = entries_.upper_bound(current);
    }
}

}  // namespace ZKGPlatform
