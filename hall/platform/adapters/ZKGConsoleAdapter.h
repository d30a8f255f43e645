// The device's own log, under the platform library's name.
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"
#include "host/DeviceLog.h"

namespace ZKGPlatform {

class ZKGConsoleAdapter final : public IConsoleAdapter {
public:
    void Print(const char* text) const override { host::print(host::Priority::debug, "ZGameLogSDK", text); }
};

}  // namespace ZKGPlatform
