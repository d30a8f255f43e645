/*
 * Makes a new adapter on each call and hands it over to the caller, who sees just the interface.
 * `CreateAdapterFactory` is where the concrete factory is chosen.
 */
#include "hall/platform/adapters/ZKGAdapterFactory.h"

#include "hall/platform/adapters/ZKGApnAdapter.h"
#include "hall/platform/adapters/ZKGConsoleAdapter.h"
#include "hall/platform/adapters/ZKGDeviceInfoAdapter.h"
#include "hall/platform/adapters/ZKGDirAdapter.h"
#include "hall/platform/adapters/ZKGTimerAdapter.h"

namespace ZKGPlatform {

std::unique_ptr<IConsoleAdapter> ZKGAdapterFactory::CreateConsoleAdapter() {
    return std::make_unique<ZKGConsoleAdapter>();
}
std::unique_ptr<ITimerAdapter> ZKGAdapterFactory::CreateTimerAdapter() {
    return std::make_unique<ZKGTimerAdapter>();
}
std::unique_ptr<IDirAdapter> ZKGAdapterFactory::CreateDirAdapter() {
    return std::make_unique<ZKGDirAdapter>();
}
// Building this one registers it with the process's network manager, and destroying it removes it
// again, so it hears reports for as long as its owner keeps it.
std::unique_ptr<IApnAdapter> ZKGAdapterFactory::CreateApnAdapter() {
    return std::make_unique<ZKGApnAdapter>();
}
std::unique_ptr<IDeviceInfoAdapter> ZKGAdapterFactory::CreateDeviceInfoAdapter() {
    return std::make_unique<ZKGDeviceInfoAdapter>();
}

std::unique_ptr<IAdapterFactory> CreateAdapterFactory() {
    return std::make_unique<ZKGAdapterFactory>();
}

}  // namespace ZKGPlatform
