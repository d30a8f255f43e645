// The network as the platform library under the logging service names it: finer than ApnService.h (4G has a
// type of its own, and a repeated report counts), and told at once, on the thread that the device reports on.
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"
#include "hall/platform/adapters/Watchers.h"

namespace ZKGPlatform {

class IApnObserver {
public:
    virtual ~IApnObserver() = default;
    virtual void OnApnChanged(int last, int current) = 0;
};

class ZKGApnManager : IApnAdapterObserver {
public:
    explicit ZKGApnManager(std::unique_ptr<IApnAdapter> adapter = CreateAdapterFactory()->CreateApnAdapter());

    void AddObserver(IApnObserver* observer) { observers_.add(observer); }
    // Waits for a call that is under way, unless it is made from inside one. So does the destructor.
    void RemoveObserver(IApnObserver* observer) { observers_.remove(observer); }

    int GetApnType() const;  // 0 none, 1 Wi-Fi, 2 2G, 3 3G, 4 4G, 5 unknown
    std::string GetApnTypeString() const;
    int GetCarrier() const;  // 1 China Mobile, 2 China Unicom, 3 China Telecom, 4 China Tietong, 0 unknown
    std::string GetCarrierString() const;

private:
    void OnApnChanged(int last, int current) override {
        observers_.tell(&IApnObserver::OnApnChanged, last, current);
    }
    void OnPingResult(bool) override {}

    Watchers<IApnObserver> observers_;
    std::unique_ptr<IApnAdapter> adapter_;  // goes first
};

}  // namespace ZKGPlatform
