// The device as the platform library under the logging service describes it. Without an adapter there is nothing to
// tell: 0, or an empty text.
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"

namespace ZKGPlatform {

class ZKGDeviceInfo {
public:
    static constexpr const char *Unknown = "Unknown", *Windows = "Windows", *iOS = "iOS",
                                *Android = "Android";

    explicit ZKGDeviceInfo(
        std::unique_ptr<IDeviceInfoAdapter> adapter = CreateAdapterFactory()->CreateDeviceInfoAdapter())
        : adapter_(std::move(adapter)) {}

    int getPlatform() const;  // 1 Windows, 2 iOS, 3 Android; 0 any other
    std::string getPlatformString() const;
    std::string getSoftwareVersion() const;  // the app's; "1.0.0" when unknown
    std::uint32_t getSoftwareVersionValue() const;
    std::string getOSVersion() const;
    std::string getDeviceVersion() const;
    std::string getDeviceID() const;  // "000000000000001" when unknown
    int getScreenWidth() const;
    int getScreenHeight() const;
    float getScreenDPI() const;
    std::string getMacAddress() const;
    std::string getCPUType() const;
    std::uint32_t getMemoryCapacity() const;

private:
    std::unique_ptr<IDeviceInfoAdapter> adapter_;
};

}  // namespace ZKGPlatform
