/*
 * Carries timer expiries from Java to the observer of the adapter that owns the id. Starting
 * enters the id in one table for all adapters, expire looks it up and calls the observer with the
 * lock released, and stopping takes the id out and waits for calls still running on other threads.
 */
#include "hall/platform/adapters/ZKGTimerAdapter.h"

#include <algorithm>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "base/Single.h"
#include "host/Host.h"
#include "host/jni/PhoneFunctions.h"

namespace ZKGPlatform {

using base::single;

class RunningTimers {
public:
    RunningTimers() {
        host::onCall("com/varnok/zgame/timer/ZKGTimer", "onTimeoutEvent",
                     [this](std::int32_t id) { expire(static_cast<std::uint32_t>(id)); });
    }

    std::uint32_t start(ZKGTimerAdapter& timer, std::uint32_t milliseconds) {
        // The lock is held over the call, or a short timer could expire before its id is known here.
        std::lock_guard lock(mutex_);
        timer.id_ = StartAndroidTimer(milliseconds);
        if (timer.id_ != 0) timers_[timer.id_] = &timer;
        return timer.id_;
    }

    void stop(ZKGTimerAdapter& timer) {
        std::unique_lock lock(mutex_);
        // The entry goes before the lock does, so an expiry that arrives during the call into Java
        // finds nothing and returns.
        if (const std::uint32_t id = std::exchange(timer.id_, 0)) {
            timers_.erase(id);
            lock.unlock();
            KillAndroidTimer(id);
            lock.lock();
        }
        // After this no other thread is in a call for this timer, so the adapter may be destroyed.
        // Waiting for a call on this very thread would never end.
        returned_.wait(lock, [&] {
            return std::ranges::none_of(calls_, [&](const Call& call) {
                return call.timer == &timer && call.thread != std::this_thread::get_id();
            });
        });
    }

    void expire(std::uint32_t id) {
        std::unique_lock lock(mutex_);
        const auto found = timers_.find(id);
        if (found == timers_.end() || !found->second->observer_) return;
        ITimerObserver* observer = found->second->observer_;
        // From here on the timer is only an address to compare, as OnTimer may stop and destroy
        // it. Its entry in timers_ stays, so the id can expire again until Stop.
        const Call call{found->second, std::this_thread::get_id()};
        calls_.push_back(call);
        lock.unlock();
        observer->OnTimer(id);
        lock.lock();
        calls_.erase(std::ranges::find(calls_, call));
        returned_.notify_all();
    }

    std::mutex& mutex() { return mutex_; }

private:
    struct Call {
        const ZKGTimerAdapter* timer;
        std::thread::id thread;
        bool operator==(const Call&) const = default;
    };

    std::mutex mutex_;  // guards what follows, and the fields of every timer
    std::condition_variable returned_;
    std::map<std::uint32_t, ZKGTimerAdapter*> timers_;
    std::vector<Call> calls_;  // under way now
};

std::uint32_t ZKGTimerAdapter::Start(std::uint32_t milliseconds) {
    // Without this the former id would stay in the table beside the new one.
    Stop();
    return single<RunningTimers>().start(*this, milliseconds);
}

void ZKGTimerAdapter::Stop() {
    single<RunningTimers>().stop(*this);
}

void ZKGTimerAdapter::SetObserver(ITimerObserver* observer) {
    std::lock_guard lock(single<RunningTimers>().mutex());
    observer_ = observer;
}

std::uint32_t ZKGTimerAdapter::GetTimerID() const {
    std::lock_guard lock(single<RunningTimers>().mutex());
    return id_;
}

void ZKGTimerAdapter::OnTimer(std::uint32_t id) {
    single<RunningTimers>().expire(id);
}

}  // namespace ZKGPlatform
