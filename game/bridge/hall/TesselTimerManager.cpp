#include "game/bridge/hall/TesselTimerManager.h"

namespace game {

bool TesselTimerManager::AddTimer(std::uint32_t id, std::chrono::milliseconds period,
                                  SorvGame::ITimerEventHandler* handler) {
    const std::int64_t seconds = std::chrono::duration_cast<std::chrono::seconds>(period).count();
    timers_.insert_or_assign(id, Timer{seconds, seconds, handler});
    return true;
}

void TesselTimerManager::OnTimerEvent(std::uint32_t id) {
    const auto timer = timers_.find(id);
    if (timer == timers_.end() || !timer->second.handler) return;
    timer->second.countdown = timer->second.interval;
    timer->second.handler->OnTimer(id);
}

void TesselTimerManager::UpdateTimer() {
    for (auto next = timers_.begin(); next != timers_.end();) {
        auto& [id, timer] = *next;
        const std::uint32_t current = id;
        if (--timer.countdown <= 0) OnTimerEvent(current);
        next = timers_.upper_bound(current);
    }
}

}  // namespace game
