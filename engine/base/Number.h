// Numbers as files and people write them.
//
//     numberOf<int>("12 px")       // 12: what stands behind a number doesn't matter
//     numberOf<float>("wide")      // 0
//     numberOf("", 24)             // 24
#pragma once

#include <algorithm>
#include <charconv>
#include <string_view>

namespace engine {

template <class Number>
Number numberOf(std::string_view text, Number otherwise = {}) {
    text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
    if (text.starts_with('+')) text.remove_prefix(1);
    std::from_chars(text.data(), text.data() + text.size(),
                    otherwise);  // leaves it alone where there is none
    return otherwise;
}

}  // namespace engine
