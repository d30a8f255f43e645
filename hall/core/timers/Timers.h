// Time in the hall. The game owns the one timer service and hands it to the hall; it ticks once a second on the
// engine's main thread, so a period is kept to the second.
//
// Whoever waits for something has a timer as a member, which ends with him:
//
//     reply_.once(10s, [this] { OnRspStuffFailed(-1); });
//     online_.every(60s, [this] { RequestGameOnlineNumber(-1); });
//
// An action may stop or arm any timer, its own too, and may destroy the owner.
#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <source_location>

namespace SorvGame {

class ITimerEventHandler {
public:
    virtual ~ITimerEventHandler() = default;
    virtual void OnTimer(std::uint32_t id) = 0;
};

// The game's timer service. A timer fires again and again until it is deleted; arming a number that is armed
// already gives it the new period and handler.
class ITimerManager {
public:
    virtual ~ITimerManager() = default;
    virtual bool AddTimer(std::uint32_t id, std::chrono::milliseconds period,
                          ITimerEventHandler* handler) = 0;
    virtual void DeleteTimer(std::uint32_t id) = 0;
    virtual void OnTimerEvent(std::uint32_t id) = 0;  // calls its handler, as when its time is up
    virtual void RemoveAllTimer() = 0;
    virtual bool IsActiveTimer(std::uint32_t id) const = 0;
};

// From now on timers run there; those that are armed stop. Without a service (null) none can be armed.
void SetTimerManager(ITimerManager* manager);
ITimerManager* GetTimerManager();

class Timer final : ITimerEventHandler {
public:
    using Action = std::function<void()>;
    using Where = std::source_location;  // where it was armed: the log names the place

    Timer();
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;
    ~Timer() override { stop(); }

    // Both begin anew when it is armed already.
    void once(std::chrono::milliseconds delay, Action action, Where where = Where::current());
    void every(std::chrono::milliseconds period, Action action, Where where = Where::current());
    void stop();
    bool isArmed() const { return action_ != nullptr; }

private:
    void OnTimer(std::uint32_t id) override;
    void arm(std::chrono::milliseconds period, Action action, Where where);

    const std::uint32_t id_;
    Action action_;
    bool repeats_ = false;
    Where where_;
};

}  // namespace SorvGame
