// What the app's Java side knows of the device; the rest has fixed answers.
#pragma once

#include "hall/platform/adapters/IAdapterFactory.h"
#include "host/jni/PhoneFunctions.h"

namespace ZKGPlatform {

// Version name, screen size and device ID are asked of Java on each call, with nothing kept here.
class ZKGDeviceInfoAdapter : public IDeviceInfoAdapter {
public:
    int getPlatform() const override { return 3; }
    std::string getSoftwareVersion() const override { return getAndroidVersionName(); }
    std::string getOSVersion() const override { return "Android"; }
    std::string getDeviceVersion() const override { return "Android"; }
    int getScreenWidth() const override { return getAndroidScreenWidth(); }
    int getScreenHeight() const override { return getAndroidScreenHeight(); }
    // Zero stands for no answer, so a caller must not divide by it.
    float getScreenDPI() const override { return 0; }
    // The same on every device, so it cannot tell two apart.
    std::string getMacAddress() const override { return "12-34-56-78-9A-BC"; }
    std::string getCPUType() const override { return "Intel Core i5"; }
    // This is 2,147,483,648, one more than a signed 32-bit number holds; keep it unsigned.
    std::uint32_t getMemoryCapacity() const override { return 0x80000000; }
    std::string getDeviceID() const override { return getAndroidIMEI(); }
};

}  // namespace ZKGPlatform
