// Items, as screens and models speak of them.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Geometry.h"

namespace game {

struct ItemCount {
    std::int32_t id = 0, count = 0;
};
struct ItemTip {
    std::string name{}, time{}, description{};
    engine::Vec2 at{};  // on the stage
};

}  // namespace game
