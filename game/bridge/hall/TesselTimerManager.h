// The hall's timers. Whole seconds go by in `UpdateTimer`, which the game calls once a second: a longer period is cut to
// them. One below a second ends in the first `UpdateFrame` behind it.
#pragma once

#include <map>

#include "clocks/Clocks.h"
#include "hall/core/timers/Timers.h"

namespace game {

class TesselTimerManager final : public SorvGame::ITimerManager {
public:
    bool AddTimer(std::uint32_t id, std::chrono::milliseconds period,
                  SorvGame::ITimerEventHandler* handler) override;
    void DeleteTimer(std::uint32_t id) override { timers_.erase(id); }
    void OnTimerEvent(std::uint32_t id) override;
    void RemoveAllTimer() override { timers_.clear(); }
    bool IsActiveTimer(std::uint32_t id) const override { return timers_.contains(id); }

    // Lowest number first; handlers may add and delete any timer.
    void UpdateTimer();
    void UpdateFrame();

private:
    struct Timer {
        std::chrono::milliseconds period;
        SorvGame::ITimerEventHandler* handler;
        std::int64_t secondsLeft = std::chrono::floor<std::chrono::seconds>(period).count();
        std::uint64_t begun = clocks::uptime();

        bool isShort() const { return period < std::chrono::seconds(1); }
    };
    template <class IsDue>
    void fire(IsDue isDue);

    std::map<std::uint32_t, Timer> timers_;
};

}  // namespace game
