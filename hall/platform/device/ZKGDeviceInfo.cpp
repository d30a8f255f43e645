#include "hall/platform/device/ZKGDeviceInfo.h"

#include "hall/platform/device/Version.h"
#include "host/Host.h"

namespace ZKGPlatform {
namespace {

constexpr std::string_view helper = "com/zankgame/SorvSDK/SorvHelper";

}  // namespace

std::string ZKGDeviceInfo::getSoftwareVersion() const {
    return host::call<std::string>(helper, "GetGameVersion").value_or("1.0.0");
}

std::uint32_t ZKGDeviceInfo::getSoftwareVersionValue() const {
    return versionToUint(getSoftwareVersion());
}

std::string ZKGDeviceInfo::getDeviceID() const {
    return host::call<std::string>(helper, "GetDeviceIMEI").value_or("000000000000001");
}

int ZKGDeviceInfo::getScreenWidth() const {
    return host::call<std::int32_t>(helper, "GetScreenWidth").value_or(0);
}
int ZKGDeviceInfo::getScreenHeight() const {
    return host::call<std::int32_t>(helper, "GetScreenHeight").value_or(0);
}

}  // namespace ZKGPlatform
