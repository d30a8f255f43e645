// What the player has.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace game {

struct ItemInfo {
    std::int32_t id = 0;
    std::int32_t count = 0;
    std::int64_t expires = 0;  // in seconds on the phone's clock; 0: never
    bool inUse = false;        // worn, or counting
};

// All that a purchase changes, and time doesn't. Coins don't count: games bring and take them all the time, and who pays
// with them gets something for them.
struct Holdings {
    std::int32_t diamonds = 0, coupons = 0;
    std::vector<ItemInfo> items{};

    static std::optional<Holdings> now();  // none: the servers haven't told all of it yet
    bool operator==(const Holdings& other) const;
};

}  // namespace game
