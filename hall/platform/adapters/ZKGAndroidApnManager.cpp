/*
 * Subscribes to the Java side's network reports when built, logs each one and passes it to the
 * observers. The carrier is just logged; observers get the type.
 */
#include "hall/platform/adapters/ZKGAndroidApnManager.h"

#include <utility>

#include "base/Single.h"
#include "hall/platform/adapters/ZKGConsoleAdapter.h"
#include "host/Host.h"

namespace ZKGPlatform {

ZKGAndroidApnManager* ZKGAndroidApnManager::g() {
    return &base::single<ZKGAndroidApnManager>();
}

ZKGAndroidApnManager::ZKGAndroidApnManager() {
    constexpr std::string_view network = "com/varnok/zgame/apn/NetworkTypeTranlate";
    host::onCall(network, "onNetworkInfoChange", [this](std::int32_t type, std::int32_t carrier) {
        const std::string text =
            "apnType=" + std::to_string(type) + ",carrierType=" + std::to_string(carrier);
        ZKGConsoleAdapter().Print(text.c_str());
        OnApnChanged(type);
    });
    host::onCall(network, "onPingResult", [this](bool ok) {
        ZKGConsoleAdapter().Print(ok ? "onPingResult 1" : "onPingResult 0");
        OnPingResult(ok);
    });
}

void ZKGAndroidApnManager::OnApnChanged(int type) {
    // Held while the observers are told, so reports from two threads cannot overtake each other:
    // types 1 and then 4 arrive as (0, 1) and (1, 4).
    std::lock_guard guard(order_);
    observers_.tell(&IApnAdapterObserver::OnApnChanged, std::exchange(type_, type), type);
}

}  // namespace ZKGPlatform
