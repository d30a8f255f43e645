/*
 * Takes one character off the front of a UTF-8 text. A malformed start costs a single byte and
 * yields kNoCharacter, so the caller moves on and can pick up at the next good character.
 */
#include "engine/assets/Utf8.h"

namespace engine {

char32_t takeCharacter(std::string_view& text) {
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    // Read unchecked: the text must not be empty.
    const unsigned char first = byte(0);
    const std::size_t length = first < 0x80                    ? 1
                               : first >= 0xC2 && first < 0xE0 ? 2
                               : first >= 0xE0 && first < 0xF0 ? 3
                               : first >= 0xF0 && first < 0xF5 ? 4
                                                               : 0;
    // Strips the length marks: for 0xC3 0xA9 the mask is 0x1F, leaving 3, and 3 << 6 | 0x29 is
    // 0xE9.
    char32_t code = length == 1 ? first : first & (0x7F >> length);
    bool good = length > 0 && length <= text.size();
    for (std::size_t i = 1; good && i < length; ++i) {
        good = (byte(i) & 0xC0) == 0x80;
        code = code << 6 | (byte(i) & 0x3F);
    }
    // Longer than it need be, half of a pair, or beyond the last character.
    constexpr char32_t kSmallest[] = {0, 0, 0x80, 0x800, 0x10000};
    good = good && code >= kSmallest[length] && code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF);
    text.remove_prefix(good ? length : 1);
    return good ? code : kNoCharacter;
}

}  // namespace engine
