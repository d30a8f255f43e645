// The device and the game's build, as the hall's messages and reports name them.
#pragma once

#include <memory>
#include <string>

namespace SorvGame {

// Where the answers come from.
class IDeviceInfoAdapter {
public:
    virtual ~IDeviceInfoAdapter() = default;
    virtual int GetPlatform() const = 0;
    virtual std::string GetSoftwareVersion() const = 0;
    virtual std::string GetOSVersion() const = 0;
    virtual std::string GetDeviceVersion() const = 0;
    virtual int GetScreenWidth() const = 0;
    virtual int GetScreenHeight() const = 0;
    virtual float GetScreenDPI() const = 0;
    virtual std::string GetMacAddress() const = 0;
    virtual std::string GetCPUType() const = 0;
    virtual int GetMemoryCapacity() const = 0;
    virtual std::string GetDeviceID() const = 0;
};

std::unique_ptr<IDeviceInfoAdapter> CreateDeviceAdapter();  // the phone's

// Without an adapter: 0, "Unknown" and empty texts.
class CDeviceInfo {
public:
    static CDeviceInfo* GetInstance();
    explicit CDeviceInfo(std::unique_ptr<IDeviceInfoAdapter> adapter = CreateDeviceAdapter())
        : adapter_(std::move(adapter)) {}

    int GetPlatform() const;  // 1 Windows, 2 iOS, 3 Android; 0 any other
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
    std::unique_ptr<IDeviceInfoAdapter> adapter_;
    std::string version_;
};

}  // namespace SorvGame
