// The phone's adapters.
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"

namespace ZKGPlatform {

class ZKGAdapterFactory final : public IAdapterFactory {
public:
    std::unique_ptr<IConsoleAdapter> CreateConsoleAdapter() override;
    std::unique_ptr<ITimerAdapter> CreateTimerAdapter() override;
    std::unique_ptr<IDirAdapter> CreateDirAdapter() override;
    std::unique_ptr<IApnAdapter> CreateApnAdapter() override;
    std::unique_ptr<IDeviceInfoAdapter> CreateDeviceInfoAdapter() override;
    // By the numbering in `IAdapterFactory`, 3 is Android. It has to agree with the string below
    // and with `ZKGDeviceInfoAdapter::getPlatform`, which gives the same number on its own.
    int GetPlatform() const override { return 3; }
    std::string GetPlatformString() const override { return "Android"; }
};

}  // namespace ZKGPlatform
