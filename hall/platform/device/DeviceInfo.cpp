#include "hall/platform/device/DeviceInfo.h"

#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {
namespace {

ISystemAPI& device() {
    return *GetSystemFactoryInstance()->GetSystemAPI();
}

}  // namespace

CDeviceInfo* CDeviceInfo::GetInstance() {
    static CDeviceInfo info;
    return &info;
}

int CDeviceInfo::GetPlatform() const {
    return 3;
}
std::string CDeviceInfo::GetPlatformString() const {
    return "Android";
}

std::string CDeviceInfo::GetSoftwareVersion() const {
    return version_;
}
void CDeviceInfo::SetGameVersionString(const std::string& version) {
    version_ = version;
}

std::string CDeviceInfo::GetOSVersion() const {
    return device().GetSystemVersionString().substr(0, 63);
}
std::string CDeviceInfo::GetDeviceVersion() const {
    return device().GetDeviceName().substr(0, 63);
}
std::string CDeviceInfo::GetDeviceID() const {
    return device().GetDeviceIMEI().substr(0, 63);
}
std::string CDeviceInfo::GetMacAddress() const {
    return {};
}
std::string CDeviceInfo::GetCPUType() const {
    return {};
}

int CDeviceInfo::GetScreenWidth() const {
    int width = 0, height = 0;
    device().GetDeviceScreenSize(width, height);
    return width;
}

int CDeviceInfo::GetScreenHeight() const {
    int width = 0, height = 0;
    device().GetDeviceScreenSize(width, height);
    return height;
}

float CDeviceInfo::GetScreenDPI() const {
    return 1;
}
int CDeviceInfo::GetMemoryCapacity() const {
    return 0;
}

}  // namespace SorvGame
