#include "hall/core/modules/Modules.h"

#include <map>

#include "hall/core/Immortal.h"
#include "hall/core/events/Retirement.h"

namespace SorvGame {
namespace {

struct Entry {
    ModuleCreator create;
    std::unique_ptr<ITamboObject> instance;
};

hall::Immortal<std::map<eumMODULEID, Entry>> modules;

}  // namespace

void AddCreator(eumMODULEID id, ModuleCreator create) {
    (*modules)[id].create = std::move(create);
}

bool HasCreator(eumMODULEID id) {
    auto entry = modules->find(id);
    return entry != modules->end() && entry->second.create;
}

ITamboObject* GetHallModule(eumMODULEID id) {
    if (auto* living = FindHallModule(id)) return living;
    if (!HasCreator(id)) return nullptr;
    // A constructor may look up its siblings, and so come by here again.
    auto created = (*modules)[id].create();
    return ((*modules)[id].instance = std::move(created)).get();
}

ITamboObject* FindHallModule(eumMODULEID id) {
    auto entry = modules->find(id);
    return entry == modules->end() ? nullptr : entry->second.instance.get();
}

void ReleaseHallModule(eumMODULEID id) {
    auto entry = modules->find(id);
    if (entry != modules->end()) hall::retire(std::exchange(entry->second.instance, nullptr));
}

void ForgetHallModules() {
    for (auto& [id, entry] : *modules) hall::retire(std::move(entry.instance));
    modules->clear();
}

}  // namespace SorvGame
