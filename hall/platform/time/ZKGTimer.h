// A timer that the app's Java side runs. It tells its observer at every expiry, on a thread of the Java side,
// until it is stopped.
//
// When `Stop` returns, no call is under way and none comes any more, so the observer may go. A timer may be
// stopped from inside its own call. Hold no lock that the observer takes while you stop one.
#pragma once

#include <cstdint>

namespace ZKGPlatform {

class ITimerObserver {
public:
    virtual ~ITimerObserver() = default;
    virtual void OnTimer(std::uint32_t timerId) = 0;
};

class ZKGTimer {
public:
    ZKGTimer() = default;
    ~ZKGTimer() { Stop(); }
    ZKGTimer(const ZKGTimer&) = delete;
    ZKGTimer& operator=(const ZKGTimer&) = delete;

    void SetObserver(ITimerObserver* observer);

    // Starts anew, under another id. False when the Java side cannot be reached.
    bool Start(std::uint32_t milliseconds);
    void Stop();

    std::uint32_t GetTimerID() const;  // 0: not started
    bool IsValidate() const { return GetTimerID() != 0; }

private:
    std::uint32_t id_ = 0;
    ITimerObserver* observer_ = nullptr;

    friend class RunningTimers;
};

}  // namespace ZKGPlatform
