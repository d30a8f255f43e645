// The device as the platform library under the logging service describes it.
#pragma once

#include <cstdint>
#include <string>

namespace ZKGPlatform {

class ZKGDeviceInfo {
public:
    int getPlatform() const { return 3; }
    std::string getPlatformString() const { return "Android"; }
    std::string getSoftwareVersion() const;  // the app's; "1.0.0" when unknown
    std::uint32_t getSoftwareVersionValue() const;
    std::string getOSVersion() const { return "Android"; }
    std::string getDeviceVersion() const { return "Android"; }
    std::string getDeviceID() const;  // "000000000000001" when unknown
    int getScreenWidth() const;
    int getScreenHeight() const;
    float getScreenDPI() const { return 0; }
    std::string getMacAddress() const { return "12-34-56-78-9A-BC"; }
    std::string getCPUType() const { return "Intel Core i5"; }
    std::uint32_t getMemoryCapacity() const { return 0x80000000; }
};

}  // namespace ZKGPlatform
