#include "hall/platform/device/DeviceInfo.h"

#include "hall/platform/adapters/ZKGDeviceInfoAdapter.h"
#include "hall/platform/device/SystemAPI.h"

namespace SorvGame {
namespace {

// Says what the app knows of the phone, and nothing of what it doesn't.
class CDeviceInfoAdapter final : public ZKGPlatform::ZKGDeviceInfoAdapter {
public:
    std::string getSoftwareVersion() const override { return cut(device().GetGameVersionString()); }
    std::string getOSVersion() const override { return cut(device().GetSystemVersionString()); }
    std::string getDeviceVersion() const override { return cut(device().GetDeviceName()); }
    float getScreenDPI() const override { return 1; }
    std::string getMacAddress() const override { return {}; }
    std::string getCPUType() const override { return {}; }
    std::uint32_t getMemoryCapacity() const override { return 0; }
    std::string getDeviceID() const override { return cut(device().GetDeviceIMEI()); }

private:
    static ISystemAPI& device() { return *GetSystemFactoryInstance()->GetSystemAPI(); }
    static std::string cut(const std::string& text) { return text.substr(0, 63); }
};

}  // namespace

std::unique_ptr<ZKGPlatform::IDeviceInfoAdapter> CreateDeviceAdapter() {
    return std::make_unique<CDeviceInfoAdapter>();
}

CDeviceInfo* CDeviceInfo::GetInstance() {
    static CDeviceInfo info;
    return &info;
}

}  // namespace SorvGame
