// The hall's timers. Its whole time goes by in `UpdateTimer`, which the game calls once a second: a period is cut to
// whole seconds, and one below a second fires every time.
#pragma once

#include <map>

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

    void UpdateTimer();  // lowest number first; handlers may add and delete any timer

private:
    struct Timer {
        std::int64_t interval, countdown;
        SorvGame::ITimerEventHandler* handler;
    };
    std::map<std::uint32_t, Timer> timers_;
};

}  // namespace game
