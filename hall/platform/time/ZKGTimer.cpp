#include "hall/platform/time/ZKGTimer.h"

#include <condition_variable>
#include <mutex>
#include <thread>

#include "host/Host.h"

namespace ZKGPlatform {
namespace {

constexpr std::string_view javaTimer = "com/varnok/zgame/timer/ZKGTimer";

}  // namespace

// Brings each expiry, which the Java side reports as an id only, to the timer that owns the id.
class RunningTimers {
public:
    static RunningTimers& instance() {
        static RunningTimers timers;
        return timers;
    }

    RunningTimers() {
        host::onCall(javaTimer, "onTimeoutEvent",
                     [this](std::int32_t id) { expire(static_cast<std::uint32_t>(id)); });
    }

    bool start(ZKGTimer& timer, std::uint32_t milliseconds) {
        // The lock is held over the call, or a short timer could expire before its id is known here.
        std::lock_guard lock(mutex_);
        const auto id =
            host::call<std::int32_t>(javaTimer, "setTimer", static_cast<std::int32_t>(milliseconds));
        timer.id_ = static_cast<std::uint32_t>(id.value_or(0));
        if (timer.id_ != 0) timers_[timer.id_] = &timer;
        return timer.id_ != 0;
    }

    void stop(ZKGTimer& timer) {
        std::unique_lock lock(mutex_);
        if (const std::uint32_t id = std::exchange(timer.id_, 0)) {
            timers_.erase(id);
            lock.unlock();
            host::call(javaTimer, "killTimer", static_cast<std::int32_t>(id));
            lock.lock();
        }
        returned_.wait(lock, [&] {
            return std::ranges::none_of(calls_, [&](const Call& call) {
                return call.timer == &timer && call.thread != std::this_thread::get_id();
            });
        });
    }

    std::mutex& mutex() { return mutex_; }

private:
    struct Call {
        const ZKGTimer* timer;
        std::thread::id thread;
        bool operator==(const Call&) const = default;
    };

    void expire(std::uint32_t id) {
        std::unique_lock lock(mutex_);
        const auto found = timers_.find(id);
        if (found == timers_.end() || !found->second->observer_) return;
        ITimerObserver* observer = found->second->observer_;
        const Call call{found->second, std::this_thread::get_id()};
        calls_.push_back(call);
        lock.unlock();
        observer->OnTimer(id);
        lock.lock();
        calls_.erase(std::ranges::find(calls_, call));
        returned_.notify_all();
    }

    std::mutex mutex_;  // guards what follows, and the fields of every timer
    std::condition_variable returned_;
    std::map<std::uint32_t, ZKGTimer*> timers_;
    std::vector<Call> calls_;  // under way now
};

void ZKGTimer::SetObserver(ITimerObserver* observer) {
    std::lock_guard lock(RunningTimers::instance().mutex());
    observer_ = observer;
}

bool ZKGTimer::Start(std::uint32_t milliseconds) {
    Stop();
    return RunningTimers::instance().start(*this, milliseconds);
}

void ZKGTimer::Stop() {
    RunningTimers::instance().stop(*this);
}

std::uint32_t ZKGTimer::GetTimerID() const {
    std::lock_guard lock(RunningTimers::instance().mutex());
    return id_;
}

}  // namespace ZKGPlatform
