/*
 * Keeps the timers in a map by number and fires those that are due: UpdateTimer counts whole
 * seconds down, UpdateFrame measures elapsed time, and both run through fire into OnTimerEvent.
 */
#include "game/bridge/hall/TesselTimerManager.h"

namespace game {

bool TesselTimerManager::AddTimer(std::uint32_t id, std::chrono::milliseconds period,
                                  SorvGame::ITimerEventHandler* handler) {
    timers_.insert_or_assign(id, Timer{period, handler});
    return true;
}

void TesselTimerManager::OnTimerEvent(std::uint32_t id) {
    const auto found = timers_.find(id);
    if (found == timers_.end() || !found->second.handler) return;
    Timer& timer = found->second;
    // The next period begins before the handler runs, for the handler may delete this timer and
    // leave the reference dangling.
    timer = {timer.period, timer.handler};
    timer.handler->OnTimer(id);
}

template <class IsDue>
void TesselTimerManager::fire(IsDue isDue) {
    for (auto next = timers_.begin(); next != timers_.end();) {
        auto& [id, timer] = *next;
        const std::uint32_t current = id;
        if (isDue(timer)) OnTimerEvent(current);
        // Searched by number, since the handler may have erased this entry.
        next = timers_.upper_bound(current);
    }
}

void TesselTimerManager::UpdateTimer() {
    fire([](Timer& timer) { return !timer.isShort() && --timer.secondsLeft <= 0; });
}

void TesselTimerManager::UpdateFrame() {
    fire([now = clocks::uptime()](const Timer& timer) {
        return timer.isShort() && std::chrono::milliseconds(now - timer.begun) >= timer.period;
    });
}

}  // namespace game
