#include "hall/platform/device/DeviceInfo.h"

#include <array>

#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {
namespace {

class CDeviceInfoAdapter final : public IDeviceInfoAdapter {
public:
    int GetPlatform() const override { return 3; }
    std::string GetSoftwareVersion() const override { return cut(device().GetGameVersionString()); }
    std::string GetOSVersion() const override { return cut(device().GetSystemVersionString()); }
    std::string GetDeviceVersion() const override { return cut(device().GetDeviceName()); }
    int GetScreenWidth() const override { return screen().first; }
    int GetScreenHeight() const override { return screen().second; }
    float GetScreenDPI() const override { return 1; }
    std::string GetMacAddress() const override { return {}; }
    std::string GetCPUType() const override { return {}; }
    int GetMemoryCapacity() const override { return 0; }
    std::string GetDeviceID() const override { return cut(device().GetDeviceIMEI()); }

private:
    static ISystemAPI& device() { return *GetSystemFactoryInstance()->GetSystemAPI(); }
    static std::string cut(const std::string& text) { return text.substr(0, 63); }
    static std::pair<int, int> screen() {
        std::pair<int, int> size;
        device().GetDeviceScreenSize(size.first, size.second);
        return size;
    }
};

}  // namespace

std::unique_ptr<IDeviceInfoAdapter> CreateDeviceAdapter() {
    return std::make_unique<CDeviceInfoAdapter>();
}

CDeviceInfo* CDeviceInfo::GetInstance() {
    static CDeviceInfo info;
    return &info;
}

int CDeviceInfo::GetPlatform() const {
    const int platform = adapter_ ? adapter_->GetPlatform() : 0;
    return platform >= 1 && platform <= 3 ? platform : 0;
}
std::string CDeviceInfo::GetPlatformString() const {
    return std::array{"Unknown", "Windows", "iOS", "Android"}[std::size_t(GetPlatform())];
}

std::string CDeviceInfo::GetSoftwareVersion() const {
    return version_;
}
void CDeviceInfo::SetGameVersionString(const std::string& version) {
    version_ = version;
}

std::string CDeviceInfo::GetOSVersion() const {
    return adapter_ ? adapter_->GetOSVersion() : "";
}
std::string CDeviceInfo::GetDeviceVersion() const {
    return adapter_ ? adapter_->GetDeviceVersion() : "";
}
std::string CDeviceInfo::GetDeviceID() const {
    return adapter_ ? adapter_->GetDeviceID() : "";
}
std::string CDeviceInfo::GetMacAddress() const {
    return adapter_ ? adapter_->GetMacAddress() : "";
}
std::string CDeviceInfo::GetCPUType() const {
    return adapter_ ? adapter_->GetCPUType() : "";
}
int CDeviceInfo::GetScreenWidth() const {
    return adapter_ ? adapter_->GetScreenWidth() : 0;
}
int CDeviceInfo::GetScreenHeight() const {
    return adapter_ ? adapter_->GetScreenHeight() : 0;
}
float CDeviceInfo::GetScreenDPI() const {
    return adapter_ ? adapter_->GetScreenDPI() : 0;
}
int CDeviceInfo::GetMemoryCapacity() const {
    return adapter_ ? adapter_->GetMemoryCapacity() : 0;
}

}  // namespace SorvGame
