// Texts in UTF-8 are cut to size and cleaned (base/Utf8.h reads them).
//
//     CutUtf8(text, 30);          // at most 30 bytes, no half character at the end
#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "base/Utf8.h"

namespace ZKGPlatform {

// The longest beginning of a text that has at most maxBytes bytes and ends between two characters.
std::string_view CutUtf8(std::string_view text, std::size_t maxBytes);

// The characters of a text; one that is cut off at the end is left out.
std::vector<std::string_view> Utf8ToVec(std::string_view text);

// At most maxChars characters. The dots are always added when asked for, and take the place of three
// characters when the text is cut.
std::string SubUtf8With3Dot(std::string_view text, int maxChars, bool withDots);

// Cut a text to `count` of its characters from number `start` on, or to so many columns, of which a character of
// more than one byte takes two. One that is only half inside is left out. False, and the text as it was, when it
// does not reach that far.
bool SubUTF8String(std::string& text, int start, int count);
bool SubUTF8StringEx(std::string& text, int start, int width);

// Emoji as the hall draws the line: its fonts lack general punctuation, arrows and mathematical signs too.
bool IsEmoji(char32_t code);

// One space in place of each emoji.
std::string FilterEmoji(std::string_view text);

// The character that some bytes stand for, whether they are well-formed or not.
using Utf8Byte = unsigned char;
constexpr int DecodeUtfCodeTwoChar(Utf8Byte a, Utf8Byte b) {
    return base::decodeUtf8(a, b);
}
constexpr int DecodeUtfCodeThreeChar(Utf8Byte a, Utf8Byte b, Utf8Byte c) {
    return base::decodeUtf8(a, b, c);
}
constexpr int DecodeUtfCodeFourChar(Utf8Byte a, Utf8Byte b, Utf8Byte c, Utf8Byte d) {
    return base::decodeUtf8(a, b, c, d);
}
constexpr int DecodeUtfCodeFiveChar(Utf8Byte a, Utf8Byte b, Utf8Byte c, Utf8Byte d, Utf8Byte e) {
    return base::decodeUtf8(a, b, c, d, e);
}
constexpr int DecodeUtfCodeSixChar(Utf8Byte a, Utf8Byte b, Utf8Byte c, Utf8Byte d, Utf8Byte e, Utf8Byte f) {
    return base::decodeUtf8(a, b, c, d, e, f);
}

}  // namespace ZKGPlatform
