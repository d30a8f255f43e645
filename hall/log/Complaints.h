// Keeps a flood of complaints out of the log. A place in the code that has complained ten times within ten seconds is
// silent until they are over; then it tells how often it was silenced.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <source_location>
#include <string>
#include <utility>

#include "clocks/Clocks.h"

namespace hall {

class Complaints {
public:
    // How many of this place went unheard before this one. Nothing when this one does, too.
    std::optional<int> take(const std::source_location& where) {
        const std::uint64_t now = clocks::uptime();
        Place& place = places_[{where.file_name(), where.line()}];
        if (now - place.since >= kPeriod) place = {.since = now, .unheard = place.unheard};
        if (++place.count > kMost) return ++place.unheard, std::nullopt;
        return std::exchange(place.unheard, 0);
    }

private:
    static constexpr std::uint64_t kPeriod = 10'000;
    static constexpr int kMost = 10;

    struct Place {
        std::uint64_t since = 0;
        int count = 0;
        int unheard = 0;
    };
    std::map<std::pair<std::string, std::uint_least32_t>, Place> places_;
};

}  // namespace hall
