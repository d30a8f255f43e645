// Small things that screens do with numbers.
//
//     Utils::LimitRange(percent, 0, 100)
//     Utils::getstring(-5)                          // "-5"
//     Utils::DecodeEmoji(0xF0, 0x9F, 0x98, 0x80)    // U+1F600, from the bytes of its UTF-8
#pragma once

#include <cmath>
#include <cstdint>
#include <string>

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

// The longest characters have six bytes.
template <class... Byte>
constexpr char32_t DecodeEmoji(std::uint8_t first, Byte... more) {
    static_assert(sizeof...(more) >= 1 && sizeof...(more) <= 5);
    char32_t code = first & 0x3F >> sizeof...(more);
    ((code = code << 6 | (char32_t(more) & 0x3F)), ...);
    return code;
}

}  // namespace game::Utils
