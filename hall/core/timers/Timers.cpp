/*
 * Turns the game's repeating timer service into timers that fire once or again and again. Each
 * Timer has its own number there, and the set of armed ones lets SetTimerManager() stop them. A
 * timer counts as armed while it has an action; stop() clears that together with the set's entry
 * and the service's timer.
 */
#include "hall/core/timers/Timers.h"

#include <set>

#include "hall/core/Immortal.h"
#include "hall/core/events/Retirement.h"
#include "hall/log/Log.h"

namespace SorvGame {
namespace {

ITimerManager* timerManager = nullptr;
hall::Immortal<std::set<Timer*>> armed;

std::uint32_t drawNumber() {
    static std::uint32_t last = 0;
    return ++last;
}

}  // namespace

// They stop while the old service is still set, because stop() deletes them there. Each stop takes
// one out of the set, which ends the loop.
void SetTimerManager(ITimerManager* manager) {
    while (!armed->empty()) (*armed->begin())->stop();
    timerManager = manager;
}

ITimerManager* GetTimerManager() {
    return timerManager;
}

Timer::Timer() : id_(drawNumber()) {}

void Timer::once(std::chrono::milliseconds delay, Action action, Where where) {
    repeats_ = false;
    arm(delay, std::move(action), where);
}

void Timer::every(std::chrono::milliseconds period, Action action, Where where) {
    repeats_ = true;
    arm(period, std::move(action), where);
}

void Timer::arm(std::chrono::milliseconds period, Action action, Where where) {
    if (!timerManager) return;
    action_ = std::move(action);
    where_ = where;
    armed->insert(this);
    timerManager->AddTimer(id_, period, this);
}

void Timer::stop() {
    if (!isArmed()) return;
    action_ = nullptr;
    armed->erase(this);
    timerManager->DeleteTimer(id_);
}

void Timer::OnTimer(std::uint32_t id) {
    if (!isArmed()) return;
    hall::log(hall::LogLevel::Debug, "TIMER", "Timer TimeOut. Timer = " + std::to_string(id), where_);
    // A copy, since the action may arm, stop or destroy this timer, and action_ would change or go
    // while it runs.
    const Action action = action_;
    // Stopped before the action runs, so that an action which arms this timer again is not undone.
    if (!repeats_) stop();
    action();  // may destroy this object
    hall::deleteRetired();
}

}  // namespace SorvGame
