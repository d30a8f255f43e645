/*
 * Cuts UTF-8 text into characters and writes codes as UTF-8. Reading never fails: a byte that
 * starts no whole character is taken alone, so each call shortens the text and a loop over it
 * ends.
 */
#include "base/Utf8.h"

#include <algorithm>
#include <bit>

namespace base {

std::size_t utf8Length(char first) {
    const int ones = std::countl_one(static_cast<unsigned char>(first));
    return ones == 0 ? 1 : ones == 1 ? 0 : std::min(ones, 6);
}

Utf8Character takeUtf8(std::string_view& text) {
    const unsigned char first = text[0];
    const std::size_t length = utf8Length(first);
    Utf8Character taken{text.substr(0, 1)};
    if (length == 1) taken = {taken.bytes, first, true};
    if (length > 1 && length <= 4 && length <= text.size()) {
        bool whole = true;
        // Keeps the payload of the first byte: for a length of 3 the mask is 0x0F.
        char32_t code = first & (0x7F >> length);
        for (const char byte : text.substr(1, length - 1)) {
            whole = whole && (byte & 0xC0) == 0x80;
            code = code << 6 | (byte & 0x3F);
        }
        // ASCII in a long form is a way to smuggle a zero or a separator past a check.
        if (whole && code >= 0x80) taken = {text.substr(0, length), code, true};
    }
    text.remove_prefix(taken.bytes.size());
    return taken;
}

void appendUtf8(std::string& out, char32_t code) {
    const auto add = [&](char32_t byte) { out += static_cast<char>(byte); };
    if (code < 0x80) return add(code);

    const int more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
    // The first byte's mark follows from the number of bytes after it: 0xC0, 0xE0 or 0xF0 for 1, 2
    // or 3. U+00B7 becomes C2 B7.
    add((0xF0 << (3 - more) & 0xF0) | code >> 6 * more);
    for (int i = more - 1; i >= 0; --i) add(0x80 | (code >> 6 * i & 0x3F));
}

}  // namespace base
