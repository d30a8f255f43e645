// The network as the platform library under the logging service tells it: finer than ApnService.h (4G has a
// type of its own, and a repeated report counts), and told at once, on the thread that the device reports on.
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"
#include "hall/platform/adapters/Watchers.h"
#include "hall/platform/device/ApnObserver.h"

namespace ZKGPlatform {

class ZKGApnManager : IApnAdapterObserver {
public:
    explicit ZKGApnManager(std::unique_ptr<IApnAdapter> adapter = CreateAdapterFactory()->CreateApnAdapter());

    void AddObserver(IApnObserver* observer) { observers_.add(observer); }
    // Waits for a call that is under way, unless it is made from inside one. So does the destructor.
    void RemoveObserver(IApnObserver* observer) { observers_.remove(observer); }

    int GetApnType() const;
    std::string GetApnTypeString() const;
    int GetCarrier() const;
    std::string GetCarrierString() const;

    // Of what any adapter answers.
    static std::string typeName(int type);
    static std::string carrierName(int carrier);

private:
    void OnApnChanged(int last, int current) override {
        observers_.tell(&IApnObserver::OnNetworkChanged, last, current);
    }
    void OnPingResult(bool) override {}

    Watchers<IApnObserver> observers_;
    std::unique_ptr<IApnAdapter> adapter_;  // goes first
};

}  // namespace ZKGPlatform
