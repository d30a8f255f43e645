#include "hall/core/events/Retirement.h"

#include <vector>

#include "hall/core/Immortal.h"

namespace hall {
namespace {

Immortal<std::vector<std::shared_ptr<void>>> retired;

}  // namespace

void retire(std::shared_ptr<void> object) {
    if (OutsideCall::isUnderWay()) retired->push_back(std::move(object));
}

void deleteRetired() {
    if (OutsideCall::isUnderWay()) return;
    for (auto& object : std::exchange(*retired, {})) object.reset();  // in the order they ended
}

}  // namespace hall
