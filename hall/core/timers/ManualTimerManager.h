// A timer service that a test drives: `advance(15s)` fires what is due, in order of time.
#pragma once

#include <algorithm>

#include "hall/core/timers/Timers.h"

namespace SorvGame {

// Keeps timers with their due times on a clock that moves only in advance(). Each step there takes
// the timer that is due first, sets the clock to its time and calls the handler. The handler may
// add or delete timers, so the search begins anew after each call.
class ManualTimerManager final : public ITimerManager {
public:
    bool AddTimer(std::uint32_t id, std::chrono::milliseconds period, ITimerEventHandler* handler) override {
        // Arming a number again replaces its entry, and its time counts from now.
        timers_.insert_or_assign(id, Timer{handler, period, now_ + period});
        return true;
    }
    void DeleteTimer(std::uint32_t id) override { timers_.erase(id); }
    void OnTimerEvent(std::uint32_t id) override {
        const auto timer = timers_.find(id);
        if (timer != timers_.end()) timer->second.handler->OnTimer(id);
    }
    void RemoveAllTimer() override { timers_.clear(); }
    bool IsActiveTimer(std::uint32_t id) const override { return timers_.contains(id); }

    void advance(std::chrono::milliseconds time) {
        const auto end = now_ + time;
        while (!timers_.empty()) {
            auto next = std::ranges::min_element(timers_, {}, [](auto& entry) { return entry.second.due; });
            if (next->second.due > end) break;
            now_ = next->second.due;
            // Moved on before the handler runs, since the handler may delete this entry. It moves
            // by at least 1 ms, or a period of 0 would stay due for ever.
            next->second.due += std::max(next->second.period, std::chrono::milliseconds(1));
            OnTimerEvent(next->first);
        }
        now_ = end;
    }
    bool isIdle() const { return timers_.empty(); }

private:
    struct Timer {
        ITimerEventHandler* handler;
        std::chrono::milliseconds period;
        std::chrono::milliseconds due;
    };
    std::map<std::uint32_t, Timer> timers_;
    std::chrono::milliseconds now_{};
};

}  // namespace SorvGame
