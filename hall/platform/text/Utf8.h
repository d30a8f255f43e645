// UTF-8 text, character by character.
//
//     for (std::string_view rest = nick; !rest.empty();) show(TakeUtf8(rest).bytes);
//     CutUtf8(text, 30);          // at most 30 bytes, no half character at the end
#pragma once

#include <concepts>
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace ZKGPlatform {

struct Utf8Character {
    std::string_view bytes;
    char32_t code = 0;
    bool valid = false;  // otherwise a single byte that starts no whole character
};

// Takes the first character off a text that is not empty. The long forms that older programs write (three
// bytes for a character that needs two) are read as well.
Utf8Character TakeUtf8(std::string_view& text);

void AppendUtf8(std::string& out, char32_t code);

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

// The character that some bytes stand for, whether they are well-formed or not. TakeUtf8 looks at them first.
template <std::same_as<unsigned char>... More>
constexpr int DecodeUtfCode(unsigned char first, More... more) {
    int code = first & (0x3F >> sizeof...(more));
    ((code = code << 6 | (more & 0x3F)), ...);
    return code;
}
using Utf8Byte = unsigned char;
constexpr int DecodeUtfCodeTwoChar(Utf8Byte a, Utf8Byte b) {
    return DecodeUtfCode(a, b);
}
constexpr int DecodeUtfCodeThreeChar(Utf8Byte a, Utf8Byte b, Utf8Byte c) {
    return DecodeUtfCode(a, b, c);
}
constexpr int DecodeUtfCodeFourChar(Utf8Byte a, Utf8Byte b, Utf8Byte c, Utf8Byte d) {
    return DecodeUtfCode(a, b, c, d);
}
constexpr int DecodeUtfCodeFiveChar(Utf8Byte a, Utf8Byte b, Utf8Byte c, Utf8Byte d, Utf8Byte e) {
    return DecodeUtfCode(a, b, c, d, e);
}
constexpr int DecodeUtfCodeSixChar(Utf8Byte a, Utf8Byte b, Utf8Byte c, Utf8Byte d, Utf8Byte e, Utf8Byte f) {
    return DecodeUtfCode(a, b, c, d, e, f);
}

}  // namespace ZKGPlatform
