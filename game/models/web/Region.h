// Where the player connects from, as the region service knows it ("广东").
#pragma once

#include <functional>
#include <string>

#include "engine/base/Ref.h"

namespace game {

// Nothing is told when the service doesn't know, or doesn't answer.
void askRegion(engine::Ref* owner, std::function<void(const std::string& region)> told);

}  // namespace game
