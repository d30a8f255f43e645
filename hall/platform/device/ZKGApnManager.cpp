#include "hall/platform/device/ZKGApnManager.h"

#include <algorithm>
#include <array>
#include <utility>

#include "host/Host.h"

namespace ZKGPlatform {
namespace {

constexpr std::string_view network = "com/varnok/zgame/apn/NetworkTypeTranlate";
constexpr std::array typeNames{"Unreachable", "Wifi", "2G", "3G", "4G", "Unknown"};
constexpr std::array carrierNames{"Unknown", "China Mobile", "China Unicom", "China Telecom",
                                  "China Tietong"};

bool names(const auto& table, int value) {
    return value >= 0 && value < int(table.size());
}

}  // namespace

ZKGApnManager::ZKGApnManager() {
    host::onCall(network, "onNetworkInfoChange", [this](std::int32_t type, std::int32_t) { report(type); });
}

ZKGApnManager::~ZKGApnManager() {
    host::onCall(network, "onNetworkInfoChange", {});
}

void ZKGApnManager::AddObserver(IApnObserver* observer) {
    std::lock_guard guard(lock_);
    if (observer && !std::ranges::count(observers_, observer)) observers_.push_back(observer);
}

void ZKGApnManager::RemoveObserver(IApnObserver* observer) {
    std::lock_guard guard(lock_);
    std::erase(observers_, observer);
}

int ZKGApnManager::GetApnType() const {
    return host::call<std::int32_t>(network, "getAPNType").value_or(5);
}

std::string ZKGApnManager::GetApnTypeString() const {
    const int type = GetApnType();
    return names(typeNames, type) ? typeNames[type] : "Unknown";
}

int ZKGApnManager::GetCarrier() const {
    const int carrier = host::call<std::int32_t>(network, "getCarrierType").value_or(0);
    return names(carrierNames, carrier) ? carrier : 0;
}

std::string ZKGApnManager::GetCarrierString() const {
    return carrierNames[GetCarrier()];
}

void ZKGApnManager::report(int type) {
    std::lock_guard guard(lock_);
    const int last = std::exchange(type_, type);
    for (IApnObserver* observer : std::vector(observers_))
        if (std::ranges::count(observers_, observer)) observer->OnApnChanged(last, type);
}

}  // namespace ZKGPlatform
