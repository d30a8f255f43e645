#include "hall/platform/text/Utf8.h"

#include <bit>

namespace ZKGPlatform {
namespace {

// The bytes of a character whose first byte is given: the number of its leading ones, which is 0 for ASCII
// and 1 for a byte from the middle of a character.
std::size_t Length(unsigned char first) {
    const int ones = std::countl_one(first);
    return ones < 2 ? 1 : std::min(ones, 6);
}

template <class Width>
bool KeepColumns(std::string& text, int start, int count, Width width) {
    if (start < 0 || count < 1) return false;
    const long end = long{start} + count;
    long column = 0;
    std::string kept;
    for (std::string_view character : Utf8ToVec(text)) {
        const long next = column + width(character);
        if (column >= start && next <= end) kept += character;
        column = next;
    }
    if (column < end) return false;
    text = kept;
    return true;
}

}  // namespace

Utf8Character TakeUtf8(std::string_view& text) {
    const unsigned char first = text[0];
    const std::size_t length = Length(first);
    const std::string_view middle = text.substr(1, length - 1);
    const bool whole = length <= text.size() && length <= 4 &&
                       std::ranges::all_of(middle, [](unsigned char byte) { return (byte & 0xC0) == 0x80; });

    Utf8Character taken{text.substr(0, 1), first, first < 0x80};
    if (length > 1 && whole) {
        char32_t code = first & (0x7F >> length);
        for (unsigned char byte : middle) code = code << 6 | (byte & 0x3F);
        // ASCII in a long form is a way to smuggle a zero or a separator past a check.
        if (code >= 0x80) taken = {text.substr(0, length), code, true};
    }
    text.remove_prefix(taken.bytes.size());
    return taken;
}

void AppendUtf8(std::string& out, char32_t code) {
    const auto add = [&](char32_t byte) { out += static_cast<char>(byte); };
    if (code < 0x80) return add(code);

    const int more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
    add((0xF0 << (3 - more) & 0xF0) | code >> 6 * more);
    for (int i = more - 1; i >= 0; --i) add(0x80 | (code >> 6 * i & 0x3F));
}

std::string_view CutUtf8(std::string_view text, std::size_t maxBytes) {
    std::size_t end = 0;
    while (end < text.size()) {
        const std::size_t next = end + Length(text[end]);
        if (next > text.size() || next > maxBytes) break;
        end = next;
    }
    return text.substr(0, end);
}

std::vector<std::string_view> Utf8ToVec(std::string_view text) {
    std::vector<std::string_view> characters;
    while (!text.empty() && Length(text[0]) <= text.size()) {
        characters.push_back(text.substr(0, Length(text[0])));
        text.remove_prefix(characters.back().size());
    }
    return characters;
}

std::string SubUtf8With3Dot(std::string_view text, int maxChars, bool withDots) {
    const std::vector<std::string_view> characters = Utf8ToVec(text);
    int count = static_cast<int>(characters.size());
    if (count > maxChars) count = withDots && maxChars > 3 ? maxChars - 3 : maxChars;

    std::string cut;
    for (int i = 0; i < count; ++i) cut += characters[i];
    return withDots ? cut + "..." : cut;
}

bool SubUTF8String(std::string& text, int start, int count) {
    return KeepColumns(text, start, count, [](std::string_view) { return 1; });
}
bool SubUTF8StringEx(std::string& text, int start, int width) {
    return KeepColumns(text, start, width, [](std::string_view bytes) { return bytes.size() > 1 ? 2 : 1; });
}

bool IsEmoji(char32_t code) {
    return (code >= 0x1F000 && code <= 0x1F6F0) || (code >= 0x2000 && code <= 0x2940) ||
           (code >= 0xE000 && code <= 0xE4FF);
}

std::string FilterEmoji(std::string_view text) {
    std::string filtered;
    while (!text.empty()) {
        const Utf8Character next = TakeUtf8(text);
        filtered += next.valid && IsEmoji(next.code) ? " " : next.bytes;
    }
    return filtered;
}

}  // namespace ZKGPlatform
