/*
 * Helpers that turn numbers into decimal text and back, where getCgiUin pads by the digit count
 * from GetIntegerBit.
 */
#include "hall/platform/text/Numbers.h"

#include <cstdlib>

namespace ZKGPlatform {

std::uint64_t StringToLong(const std::string& text) {
    return std::strtoull(text.c_str(), nullptr, 10);
}

std::string int64ToStringTwoColwidth(int number) {
    return (number <= 9 ? "0" : "") + std::to_string(number);
}

int GetIntegerBit(std::uint32_t number) {
    return static_cast<int>(std::to_string(number).size());
}

std::string getCgiUin(std::uint32_t uin) {
    // The largest uin, 4294967295, has ten digits, so the count of zeros cannot fall below 0.
    return "o" + std::string(10 - GetIntegerBit(uin), '0') + std::to_string(uin);
}

std::uint32_t GetSumFromStringXOR(std::string_view text, int key) {
    std::uint32_t sum = 0;
    for (signed char byte : text) sum += key ^ byte;
    return sum;
}

}  // namespace ZKGPlatform
