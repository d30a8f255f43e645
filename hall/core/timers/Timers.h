// Time in the hall. The game owns the one timer service and hands it to the hall object; it ticks once a
// second on the engine's main thread, so a period is kept to the second. Timers are told apart by a number,
// unique in the whole hall: a new one takes a free number in `eumTimer`.
//
// A class keeps the timers it arms in a `Timers` member and gives each its action. They end with it:
//
//     timers_.once(eumTimerStuffInfo, 10s, [this] { OnRspStuffFailed(-1); });
//     timers_.every(eumTimerOnlineNumber, 60s, [this] { RequestGameOnlineNumber(-1); });
//
// An action may stop or arm any timer, its own too, and may destroy the owner.
#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <map>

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
    virtual bool IsActiveTimer(std::uint32_t id) const = 0;
};

// The service in use. Null before the hall is initialised and after it is released.
ITimerManager* GetTimerManager();
void SetTimerManager(ITimerManager* manager);

enum eumTimer : std::uint32_t {
    eumTimerProtocolHello = 100,       // room session
    eumTimerConnectLirra = 101,        // community link: connect
    eumTimerConnectMainSvr = 102,      // room session
    eumTimerEnterRoom = 103,           // room session
    eumTimerStuffInfo = 104,           // community link: the game's configuration
    eumTimerSelfDetailInfo = 105,      // community link: own detail
    eumTimerQuickGame = 106,           // way into a room: search
    eumTimerSitDown = 108,             // room session
    eumTimerSendStatistic = 109,       // statistics collector
    eumTimerLogout = 111,              // room session
    eumTimerLinkWatch = 114,           // interruption: repairs a lost community link
    eumTimerConnectStatistic = 115,    // statistics collector
    eumTimerUnlock = 116,              // community session
    eumTimerUserConfigHello = 119,     // user-configuration service
    eumTimerLirraConnectStep = 120,    // community session
    eumTimerViewGame = 123,            // room session
    eumTimerCreateDateTimeOut = 124,   // appointments
    eumTimerQueryDateTimeOut = 125,    // appointments
    eumTimerOnlineNumber = 127,        // community link
    eumTimerInterrupt = 128,           // interruption: drops the links of a game in the background
    eumTimerZankBaseInfo = 129,        // login: own profile
    eumTimerHttpRequest = 1000 + 117,  // login: reply of the web service
    eumTimerReply = 30000,             // + command of a request that waits for its reply
};

class Timers final : ITimerEventHandler {
public:
    using Action = std::function<void()>;

    Timers() = default;
    Timers(const Timers&) = delete;
    Timers& operator=(const Timers&) = delete;
    ~Timers() override { stopAll(); }

    void every(std::uint32_t id, std::chrono::milliseconds period, Action action);
    void once(std::uint32_t id, std::chrono::milliseconds delay, Action action);
    void stop(std::uint32_t id);
    void stopAll();
    bool isArmed(std::uint32_t id) const { return armed_.contains(id); }

private:
    struct Timer {
        Action action;
        bool repeats;
    };

    void OnTimer(std::uint32_t id) override;
    void arm(std::uint32_t id, std::chrono::milliseconds period, Timer timer);

    std::map<std::uint32_t, Timer> armed_;
};

}  // namespace SorvGame
