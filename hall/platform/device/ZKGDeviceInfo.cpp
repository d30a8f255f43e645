#include "hall/platform/device/ZKGDeviceInfo.h"

#include <array>

#include "hall/platform/device/Version.h"

namespace ZKGPlatform {

int ZKGDeviceInfo::getPlatform() const {
    const int platform = adapter_ ? adapter_->getPlatform() : 0;
    return platform >= 1 && platform <= 3 ? platform : 0;
}
std::string ZKGDeviceInfo::getPlatformString() const {
    return std::array{Unknown, Windows, iOS, Android}[std::size_t(getPlatform())];
}

std::string ZKGDeviceInfo::getSoftwareVersion() const {
    return adapter_ ? adapter_->getSoftwareVersion() : "";
}
std::uint32_t ZKGDeviceInfo::getSoftwareVersionValue() const {
    return versionToUint(getSoftwareVersion());
}
std::string ZKGDeviceInfo::getOSVersion() const {
    return adapter_ ? adapter_->getOSVersion() : "";
}
std::string ZKGDeviceInfo::getDeviceVersion() const {
    return adapter_ ? adapter_->getDeviceVersion() : "";
}
std::string ZKGDeviceInfo::getDeviceID() const {
    return adapter_ ? adapter_->getDeviceID() : "";
}
int ZKGDeviceInfo::getScreenWidth() const {
    return adapter_ ? adapter_->getScreenWidth() : 0;
}
int ZKGDeviceInfo::getScreenHeight() const {
    return adapter_ ? adapter_->getScreenHeight() : 0;
}
float ZKGDeviceInfo::getScreenDPI() const {
    return adapter_ ? adapter_->getScreenDPI() : 0;
}
std::string ZKGDeviceInfo::getMacAddress() const {
    return adapter_ ? adapter_->getMacAddress() : "";
}
std::string ZKGDeviceInfo::getCPUType() const {
    return adapter_ ? adapter_->getCPUType() : "";
}
std::uint32_t ZKGDeviceInfo::getMemoryCapacity() const {
    return adapter_ ? adapter_->getMemoryCapacity() : 0;
}

}  // namespace ZKGPlatform
