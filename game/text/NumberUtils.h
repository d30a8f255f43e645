// Small things that screens do with numbers.
//
//     Utils::LimitRange(percent, 0, 100)
//     Utils::getstring(-5)                          // "-5"
//     Utils::DecodeEmoji(0xF0, 0x9F, 0x98, 0x80)    // U+1F600, from the bytes of its UTF-8
#pragma once

#include <cmath>
#include <cstdint>
#include <string>

#include "base/Utf8.h"

namespace game::Utils {

inline std::string getstring(std::int32_t number) {
    return std::to_string(number);
}

inline bool FloatIsEqual(float a, float b) {
    return std::abs(a - b) < 0.0001f;
}

constexpr int LimitRange(int value, int low, int high) {
    return value > high ? high : value < low ? low : value;
}

constexpr char32_t DecodeEmoji(auto... bytes) {
    return base::decodeUtf8(bytes...);
}

}  // namespace game::Utils
