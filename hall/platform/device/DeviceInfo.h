// The device and the game's build, as the hall's messages and reports name them.
#pragma once

#include "hall/platform/device/ZKGDeviceInfo.h"

namespace SorvGame {

std::unique_ptr<ZKGPlatform::IDeviceInfoAdapter> CreateDeviceAdapter();  // the phone's

class CDeviceInfo {
public:
    static CDeviceInfo* GetInstance();

    int GetPlatform() const { return device_.getPlatform(); }  // as there
    std::string GetPlatformString() const { return device_.getPlatformString(); }

    // The version that the game itself handed in; empty until then.
    std::string GetSoftwareVersion() const { return version_; }
    void SetGameVersionString(const std::string& version) { version_ = version; }

    // Texts of the device are cut to 63 bytes.
    std::string GetOSVersion() const { return device_.getOSVersion(); }
    std::string GetDeviceVersion() const { return device_.getDeviceVersion(); }  // the model
    std::string GetDeviceID() const { return device_.getDeviceID(); }
    std::string GetMacAddress() const { return device_.getMacAddress(); }
    std::string GetCPUType() const { return device_.getCPUType(); }
    int GetScreenWidth() const { return device_.getScreenWidth(); }
    int GetScreenHeight() const { return device_.getScreenHeight(); }
    float GetScreenDPI() const { return device_.getScreenDPI(); }
    int GetMemoryCapacity() const { return int(device_.getMemoryCapacity()); }

private:
    const ZKGPlatform::ZKGDeviceInfo device_{CreateDeviceAdapter()};
    std::string version_;
};

}  // namespace SorvGame
