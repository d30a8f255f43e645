/*
 * Cuts UTF-8 texts by bytes, characters or columns and replaces emoji. The cutting functions trust
 * the first byte of a character for its length and do not check the bytes behind it. Utf8ToVec
 * does the splitting for all of them but CutUtf8, while FilterEmoji decodes each character.
 */
#include "hall/platform/text/Utf8.h"

namespace ZKGPlatform {
namespace {

// A byte from the middle of a character counts as one.
std::size_t Length(char first) {
    // At least 1, so that the loops that step by this length move on.
    return std::max<std::size_t>(base::utf8Length(first), 1);
}

template <class Width>
bool KeepColumns(std::string& text, int start, int count, Width width) {
    if (start < 0 || count < 1) return false;
    const long end = long{start} + count;
    long column = 0;
    std::string kept;
    for (std::string_view character : Utf8ToVec(text)) {
        const long next = column + width(character);
        // Keeps a character only if it lies wholly between start and end.
        if (column >= start && next <= end) kept += character;
        column = next;
    }
    // column is now the width of the whole text. The text is replaced only after this test, so a
    // refusal leaves it alone.
    if (column < end) return false;
    text = kept;
    return true;
}

}  // namespace

std::string_view CutUtf8(std::string_view text, std::size_t maxBytes) {
    std::size_t end = 0;
    while (end < text.size()) {
        const std::size_t next = end + Length(text[end]);
        // Stops at a character cut off by the end of the text as well as at the limit.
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
    // With a limit of 3 or less the dots come on top: 3 keeps three characters and adds "...". A
    // negative limit keeps none.
    if (count > maxChars) count = withDots && maxChars > 3 ? maxChars - 3 : maxChars;

    std::string cut;
    for (int i = 0; i < count; ++i) cut += characters[i];
    return withDots ? cut + "..." : cut;
}

bool SubUTF8String(std::string& text, int start, int count) {
    return KeepColumns(text, start, count, [](std::string_view) { return 1; });
}
bool SubUTF8StringEx(std::string& text, int start, int width) {
    // Counts bytes, not real width, so a two-byte letter such as "é" also takes two columns.
    return KeepColumns(text, start, width, [](std::string_view bytes) { return bytes.size() > 1 ? 2 : 1; });
}

bool IsEmoji(char32_t code) {
    return (code >= 0x1F000 && code <= 0x1F6F0) || (code >= 0x2000 && code <= 0x2940) ||
           (code >= 0xE000 && code <= 0xE4FF);
}

std::string FilterEmoji(std::string_view text) {
    std::string filtered;
    while (!text.empty()) {
        const base::Utf8Character next = base::takeUtf8(text);
        // Invalid bytes are kept, since they have no code to judge.
        filtered += next.valid && IsEmoji(next.code) ? " " : next.bytes;
    }
    return filtered;
}

}  // namespace ZKGPlatform
