// A timer that the app's Java side runs. That side reports an expiry as an id only; it is brought to the adapter that
// owns the id.
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"

namespace ZKGPlatform {

class ZKGTimerAdapter final : public ITimerAdapter {
public:
    ZKGTimerAdapter() = default;
    ~ZKGTimerAdapter() override { Stop(); }
    ZKGTimerAdapter(const ZKGTimerAdapter&) = delete;
    ZKGTimerAdapter& operator=(const ZKGTimerAdapter&) = delete;

    std::uint32_t Start(std::uint32_t milliseconds) override;
    // Waits for a call that is under way, unless it is made from inside one.
    void Stop() override;
    void SetObserver(ITimerObserver* observer) override;
    std::uint32_t GetTimerID() const override;

    static void OnTimer(std::uint32_t id);  // it has expired, on whichever thread

private:
    friend class RunningTimers;

    std::uint32_t id_ = 0;
    ITimerObserver* observer_ = nullptr;
};

}  // namespace ZKGPlatform
