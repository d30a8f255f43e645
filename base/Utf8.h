// UTF-8 text, a character at a time.
//
//     for (std::string_view rest = nick; !rest.empty();) show(takeUtf8(rest).bytes);
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace base {

inline constexpr char32_t kNoCharacter = 0xFFFD;

struct Utf8Character {
    std::string_view bytes;
    char32_t code = kNoCharacter;
    bool valid = false;  // otherwise a single byte that starts no whole character
};

// Takes the first character off a text that is not empty. The long forms that older programs write (three
// bytes for a character that needs two) are read as well.
Utf8Character takeUtf8(std::string_view& text);

void appendUtf8(std::string& out, char32_t code);

// How many bytes a character has that begins with this one: 1 to 6, or 0 for a byte from the middle of one.
std::size_t utf8Length(char first);

// The character that two to six bytes stand for, whether they are well-formed or not.
template <class... Byte>
constexpr char32_t decodeUtf8(std::uint8_t first, Byte... more) {
    static_assert(sizeof...(more) >= 1 && sizeof...(more) <= 5);
    char32_t code = first & 0x3F >> sizeof...(more);
    ((code = code << 6 | (char32_t(more) & 0x3F)), ...);
    return code;
}

}  // namespace base
