// The network as the app's Java side knows it: asked for what it is now, heard of when it changes.
#pragma once

#include <atomic>

#include "hall/platform/adapters/ZKGAndroidApnManager.h"
#include "host/jni/PhoneFunctions.h"

namespace ZKGPlatform {

class ZKGApnAdapter final : public IApnAdapter, IApnAdapterObserver {
public:
    ZKGApnAdapter() { ZKGAndroidApnManager::g()->AddObserver(this); }
    ~ZKGApnAdapter() override {
        ZKGAndroidApnManager::g()->RemoveObserver(this);
    }  // waits for a call under way
    ZKGApnAdapter(const ZKGApnAdapter&) = delete;
    ZKGApnAdapter& operator=(const ZKGApnAdapter&) = delete;

    void SetObserver(IApnAdapterObserver* observer) override { observer_ = observer; }
    int GetApnType() const override { return GetApnTypeFromJava(); }
    int GetCarrier() const override { return GetCarrierFromJava(); }
    bool PingRoutes(const std::string& host) override {
        RequestPingHost(host);
        return true;
    }
    void CancelPingRoutes() override { RequestCancelPingRoute(); }

private:
    void OnApnChanged(int last, int current) override {
        if (IApnAdapterObserver* observer = observer_) observer->OnApnChanged(last, current);
    }
    void OnPingResult(bool ok) override {
        if (IApnAdapterObserver* observer = observer_) observer->OnPingResult(ok);
    }

    std::atomic<IApnAdapterObserver*> observer_ = nullptr;
};

}  // namespace ZKGPlatform
