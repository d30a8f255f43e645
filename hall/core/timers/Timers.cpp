#include "hall/core/timers/Timers.h"

#include "hall/core/events/Retirement.h"
#include "hall/log/Log.h"

namespace SorvGame {
namespace {

ITimerManager* timerManager = nullptr;

}  // namespace

ITimerManager* GetTimerManager() {
    return timerManager;
}
void SetTimerManager(ITimerManager* manager) {
    timerManager = manager;
}

void Timers::every(std::uint32_t id, std::chrono::milliseconds period, Action action) {
    arm(id, period, {std::move(action), true});
}

void Timers::once(std::uint32_t id, std::chrono::milliseconds delay, Action action) {
    arm(id, delay, {std::move(action), false});
}

void Timers::arm(std::uint32_t id, std::chrono::milliseconds period, Timer timer) {
    if (!timerManager) return;
    armed_.insert_or_assign(id, std::move(timer));
    timerManager->AddTimer(id, period, this);
}

void Timers::stop(std::uint32_t id) {
    if (armed_.erase(id) && timerManager) timerManager->DeleteTimer(id);
}

void Timers::stopAll() {
    while (!armed_.empty()) stop(armed_.begin()->first);
}

void Timers::OnTimer(std::uint32_t id) {
    auto timer = armed_.find(id);
    if (timer == armed_.end()) return;
    hall::log(hall::LogLevel::Debug, "TIMER", "Timer TimeOut. Timer = " + std::to_string(id));
    Action action = timer->second.action;
    if (!timer->second.repeats) stop(id);
    action();  // may destroy this object
    hall::deleteRetired();
}

}  // namespace SorvGame
