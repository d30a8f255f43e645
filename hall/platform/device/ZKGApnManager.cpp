#include "hall/platform/device/ZKGApnManager.h"

#include <array>

namespace ZKGPlatform {
namespace {

constexpr std::array typeNames{"Unreachable", "Wifi", "2G", "3G", "4G", "Unknown"};
constexpr std::array carrierNames{"Unknown", "China Mobile", "China Unicom", "China Telecom",
                                  "China Tietong"};

std::string nameIn(const auto& table, int value) {
    return value >= 0 && value < int(table.size()) ? table[value] : "Unknown";
}

}  // namespace

std::string ZKGApnManager::typeName(int type) {
    return nameIn(typeNames, type);
}
std::string ZKGApnManager::carrierName(int carrier) {
    return nameIn(carrierNames, carrier);
}

ZKGApnManager::ZKGApnManager(std::unique_ptr<IApnAdapter> adapter) : adapter_(std::move(adapter)) {
    if (adapter_) adapter_->SetObserver(this);
}

int ZKGApnManager::GetApnType() const {
    return adapter_ ? adapter_->GetApnType() : 5;
}
std::string ZKGApnManager::GetApnTypeString() const {
    return typeName(GetApnType());
}

int ZKGApnManager::GetCarrier() const {
    return adapter_ ? adapter_->GetCarrier() : 0;
}
std::string ZKGApnManager::GetCarrierString() const {
    return carrierName(GetCarrier());
}

}  // namespace ZKGPlatform
