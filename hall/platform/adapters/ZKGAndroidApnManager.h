// Takes what the Java side reports of the network, on whichever thread, and hands it to every adapter.
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"
#include "hall/platform/adapters/Watchers.h"

namespace ZKGPlatform {

class ZKGAndroidApnManager {
public:
    static ZKGAndroidApnManager* g();  // the one of this process
    ZKGAndroidApnManager();

    void AddObserver(IApnAdapterObserver* observer) { observers_.add(observer); }
    void RemoveObserver(IApnAdapterObserver* observer) { observers_.remove(observer); }

    void OnApnChanged(int type);  // a type that is reported again counts, too
    void OnPingResult(bool ok) { observers_.tell(&IApnAdapterObserver::OnPingResult, ok); }

private:
    std::recursive_mutex order_;  // of the reports; guards the type
    int type_ = 0;
    Watchers<IApnAdapterObserver> observers_;
};

}  // namespace ZKGPlatform
