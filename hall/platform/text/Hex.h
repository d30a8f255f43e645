// Bytes as hexadecimal text, and back. Digits to read may be in either case.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace ZKGPlatform {

// Two digits for each byte.
std::string BufferToHexString(std::span<const std::uint8_t> bytes);  // "4a"
std::string _BytesToHex(std::span<const std::uint8_t> bytes);        // "4A"

// One byte for each pair of digits; an odd last digit is left out. They differ in pairs that are no number: the
// first takes the leading digit, or 0 ("4z" is 4, "z4" is 0), the others 0 for each foreign character (40 and 4).
std::vector<std::uint8_t> HexStringToBuffer(std::string_view hex);
std::vector<std::uint8_t> HexToBytes(std::string_view hex);
std::string StringToHexString(std::string_view hex);

// The whole text as one number: "1F" is 31.
std::int64_t StringToHex(std::string_view hex);

// Single digits. CharToHex reads 0 from what is none; fromHex counts it like a letter, as the servers' own decoder
// of addresses does.
constexpr int CharToHex(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    const char capital = c & ~0x20;
    return capital >= 'A' && capital <= 'F' ? capital - 'A' + 10 : 0;
}
constexpr int _CharToHex(char c) {
    return CharToHex(c);
}
constexpr int fromHex(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    return digit - (digit >= 'a' && digit <= 'f' ? 'a' : 'A') + 10;
}
constexpr char toHex(int value) {
    return char(value < 10 ? '0' + value : 'A' + value - 10);
}
constexpr char HexToChar(signed char value) {
    return toHex(value);
}

}  // namespace ZKGPlatform
