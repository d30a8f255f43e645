// Numbers as plain decimal text.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace ZKGPlatform {

inline std::string intToString(std::int64_t number) {
    return std::to_string(number);
}
inline std::string int64ToString(std::int64_t number) {
    return std::to_string(number);
}
inline std::string ulongToString(std::uint64_t number) {
    return std::to_string(number);
}

// As far as there are digits.
std::uint64_t StringToLong(const std::string& text);

// "07" and "12", for clocks and dates.
std::string int64ToStringTwoColwidth(int number);

// How many digits a number has.
int GetIntegerBit(std::uint32_t number);

// A player's number as web services take it: "o0000012345".
std::string getCgiUin(std::uint32_t uin);

// The sum of a text's bytes, each mixed with the key. No protection: it finds texts that were cut or mixed up.
std::uint32_t GetSumFromStringXOR(std::string_view text, int key);

}  // namespace ZKGPlatform
