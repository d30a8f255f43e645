// URL coding of texts: letters and digits stand for themselves, every other byte is "%" and two digits.
#pragma once

#include <string>
#include <string_view>

namespace ZKGPlatform {

std::string URLEncode(std::string_view text);

// "+" is read as a space. A "%" without two characters behind it stays.
std::string URLDecode(std::string_view text);

// The digits of a byte, "A" to "F" for 10 to 15. Whatever is no digit counts like a letter, as the servers' own
// decoder has it.
constexpr int fromHex(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    return digit - (digit >= 'a' && digit <= 'f' ? 'a' : 'A') + 10;
}
constexpr char toHex(int value) {
    return char(value < 10 ? '0' + value : 'A' + value - 10);
}

}  // namespace ZKGPlatform
