// Where the service of ApnService.h has the network's type and carrier from.
#pragma once

#include <memory>
#include <string>

namespace SorvGame {

class IApnAdapterObserver {
public:
    virtual ~IApnAdapterObserver() = default;
    virtual void OnApnChanged(int last, int current) = 0;
    virtual void OnPingResult(bool isReachable) = 0;
};

class IApnAdapter {
public:
    virtual ~IApnAdapter() = default;
    virtual void SetObserver(IApnAdapterObserver* observer) = 0;
    virtual void Process() = 0;  // tells what was reported since
    virtual int GetApnType() const = 0;
    virtual int GetCarrierType() const = 0;
    virtual bool PingRoutes(const std::string& host) = 0;  // the observer hears whether it can be reached
    virtual void CancelPingRoutes() = 0;
};

std::unique_ptr<IApnAdapter> CreateApnAdapter();  // the phone's

}  // namespace SorvGame
