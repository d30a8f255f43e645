// Hears how the device's network changes. Types are numbered as the service tells that he watches: ApnService.h or
// ZKGApnManager.h.
#pragma once

namespace ZKGPlatform {

class IApnObserver {
public:
    virtual ~IApnObserver() = default;
    virtual void OnNetworkChanged(int last, int current) = 0;
};

}  // namespace ZKGPlatform

namespace SorvGame {
using ZKGPlatform::IApnObserver;
}
