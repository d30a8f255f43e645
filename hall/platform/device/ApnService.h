// How the device is connected, and word of every change.
//
// The Java side reports changes on a thread of its own. They wait until the hall calls `Process`, once a
// frame; only then do the answers below change and the observers hear of it, all on the hall's thread.
#pragma once

#include <string>

#include "hall/platform/device/ApnObserver.h"

namespace SorvGame {

// Types: 0 unreachable, 1 Wi-Fi, 2 2G, 3 3G, 4 any other.
class IApnService {
public:
    virtual ~IApnService() = default;

    // Before `Startup` and after `Shutdown` the type is 4, the carrier 0, and nothing is reachable.
    virtual bool Startup() = 0;
    virtual void Shutdown() = 0;  // forgets the observers too
    virtual void Process() = 0;

    // Each observer is told once per change. It may remove itself or others while it is told.
    virtual void AddObserver(IApnObserver* observer) = 0;
    virtual void RemoveObserver(IApnObserver* observer) = 0;

    virtual int GetApnType() const = 0;
    virtual std::string GetApnTypeStr() const = 0;
    virtual int GetCarrierType()
        const = 0;  // 1 China Mobile, 2 China Unicom, 3 China Telecom, 4 China Tietong, 0 none
    virtual std::string GetCarrierTypeStr() const = 0;
    virtual bool IsReachable() const = 0;
};

IApnService* GetApnServiceInstance();

}  // namespace SorvGame
