// A timer that the device runs. It tells its observer at every expiry, on a thread of the device's own, until it is
// stopped.
//
// When `Stop` returns, no call is under way and none comes any more, so the observer may go. A timer may be
// stopped from inside its own call. Hold no lock that the observer takes while you stop one.
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"

namespace ZKGPlatform {

class ZKGTimer {
public:
    explicit ZKGTimer(std::unique_ptr<ITimerAdapter> adapter = CreateAdapterFactory()->CreateTimerAdapter())
        : adapter_(std::move(adapter)) {}

    void SetObserver(ITimerObserver* observer) {
        if (adapter_) adapter_->SetObserver(observer);
    }

    // Starts anew, under another id. False when the device runs none.
    bool Start(std::uint32_t milliseconds) { return adapter_ && adapter_->Start(milliseconds) != 0; }
    void Stop() {
        if (adapter_) adapter_->Stop();
    }

    std::uint32_t GetTimerID() const { return adapter_ ? adapter_->GetTimerID() : 0; }  // 0: not started
    bool IsValidate() const { return GetTimerID() != 0; }

private:
    std::unique_ptr<ITimerAdapter> adapter_;
};

}  // namespace ZKGPlatform
