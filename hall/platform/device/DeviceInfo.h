// The device and the game's build, as the hall's messages and reports name them.
#pragma once

#include <cstdint>
#include <string>

namespace SorvGame {

class CDeviceInfo {
public:
    static CDeviceInfo* GetInstance();

    int GetPlatform() const;  // 1 Windows, 2 iOS, 3 Android
    std::string GetPlatformString() const;

    // The version that the game itself handed in; empty until then.
    std::string GetSoftwareVersion() const;
    void SetGameVersionString(const std::string& version);

    // Texts of the device are cut to 63 bytes.
    std::string GetOSVersion() const;
    std::string GetDeviceVersion() const;  // the model
    std::string GetDeviceID() const;
    std::string GetMacAddress() const;
    std::string GetCPUType() const;
    int GetScreenWidth() const;
    int GetScreenHeight() const;
    float GetScreenDPI() const;
    int GetMemoryCapacity() const;

private:
    std::string version_;
};

}  // namespace SorvGame
