#include "hall/platform/device/ZKGApnManager.h"

#include <algorithm>
#include <array>
#include <mutex>
#include <utility>
#include <vector>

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

struct ZKGApnManager::Observers {
    void report(int current) {
        std::lock_guard guard(lock);
        const int last = std::exchange(type, current);
        for (IApnObserver* observer : std::vector(all))
            if (std::ranges::count(all, observer)) observer->OnApnChanged(last, current);
    }

    std::recursive_mutex lock;
    int type = 0;
    std::vector<IApnObserver*> all;
};

ZKGApnManager::ZKGApnManager() : observers_(std::make_shared<Observers>()) {
    host::onCall(network, "onNetworkInfoChange",
                 [observers = observers_](std::int32_t type, std::int32_t) { observers->report(type); });
}

ZKGApnManager::~ZKGApnManager() {
    host::onCall(network, "onNetworkInfoChange", {});
    std::lock_guard guard(observers_->lock);
    observers_->all.clear();
}

void ZKGApnManager::AddObserver(IApnObserver* observer) {
    std::lock_guard guard(observers_->lock);
    if (observer && !std::ranges::count(observers_->all, observer)) observers_->all.push_back(observer);
}

void ZKGApnManager::RemoveObserver(IApnObserver* observer) {
    std::lock_guard guard(observers_->lock);
    std::erase(observers_->all, observer);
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

}  // namespace ZKGPlatform
