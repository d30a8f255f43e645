// Keeps a flood of complaints out of the log. A place in the code that has complained ten times within ten seconds is
// silent until they are over; then it tells how often it was silenced.
#pragma once

#include <chrono>
#include <map>
#include <optional>
#include <source_location>
#include <string>
#include <utility>

namespace hall {

class Complaints {
public:
    using Time = std::chrono::steady_clock::time_point;

    // How many of this place went unheard before this one. Nothing when this one does, too.
    std::optional<int> take(const std::source_location& where, Time now) {
        Place& place = places_[{where.file_name(), where.line()}];
        if (now - place.since >= kPeriod) place = {.since = now, .unheard = place.unheard};
        if (++place.count > kMost) return ++place.unheard, std::nullopt;
        return std::exchange(place.unheard, 0);
    }

private:
    static constexpr std::chrono::seconds kPeriod{10};
    static constexpr int kMost = 10;

    struct Place {
        Time since{};
        int count = 0;
        int unheard = 0;
    };
    std::map<std::pair<std::string, std::uint_least32_t>, Place> places_;
};

}  // namespace hall
