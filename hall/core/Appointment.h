// An appointment: the ticket to a private table. The community server makes it, friends pass it on to each other, and the
// room server wants to see it.
#pragma once

#include <string>

namespace SorvGame {

// Two keys of at most 30 bytes, which need not be text.
struct TDateInfo {
    std::string firstKey{};
    std::string secondKey{};

    static constexpr std::size_t kLongestKey = 30;
};

}  // namespace SorvGame
