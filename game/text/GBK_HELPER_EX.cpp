/*
 * Wraps the conversions of GBK_HELPER for three kinds of callers. Those that return a text or
 * replace one build on each other and on ended, which adds the zero; those that fill a buffer go
 * straight to GBK_HELPER and leave the zero out. No conversion is done here except
 * UTF_8ToUnicode_Ex, which decodes by itself.
 */
#include "game/text/GBK_HELPER_EX.h"

#include <algorithm>

#include "base/Utf8.h"
#include "hall/platform/text/Gbk.h"

namespace game {
namespace {

// The zero becomes part of the text: "abc" comes back with size 4. Joining such a text to another
// leaves a zero in the middle.
template <class Text>
Text ended(Text text) {
    text += typename Text::value_type();
    return text;
}

template <class Text>
std::size_t replace(Text& old, Text text) {
    old = std::move(text);
    return old.size();
}

template <class Unit>
std::size_t write(std::span<Unit> buffer, const std::basic_string<Unit>& text) {
    // Nothing is cut: 4 units for a buffer of 3 write nothing and answer 0. An empty text answers
    // 0 as well, so 0 alone doesn't tell that the buffer was too small.
    if (!buffer.data()) return text.size();
    if (buffer.size() < text.size()) return 0;
    std::ranges::copy(text, buffer.begin());
    return text.size();
}

}  // namespace

std::string GBK_HELPER_EX::UTF_8ToGB2312(std::string_view utf8) {
    return ended(GBK_HELPER::UTF_8ToGB2312(utf8));
}
std::string GBK_HELPER_EX::GB2312ToUTF_8(std::string_view gbk) {
    return GBK_HELPER::GB2312ToUTF_8(gbk);
}
std::string GBK_HELPER_EX::UnicodeToGB2312(std::u32string_view text) {
    return ended(GBK_HELPER::UnicodeToGB2312(text));
}
std::u32string GBK_HELPER_EX::Gb2312ToUnicode(std::string_view gbk) {
    return ended(GBK_HELPER::Gb2312ToUnicode(gbk));
}

std::size_t GBK_HELPER_EX::UTF_8ToGB2312_Ex(std::string& out, std::string_view utf8) {
    return replace(out, UTF_8ToGB2312(utf8));
}
std::size_t GBK_HELPER_EX::GB2312ToUTF_8_Ex(std::string& out, std::string_view gbk) {
    // The function it calls is the one that adds no zero, so it is added here.
    return replace(out, ended(GB2312ToUTF_8(gbk)));
}
std::size_t GBK_HELPER_EX::UnicodeToGB2312_Ex(std::string& out, std::u32string_view text) {
    return replace(out, UnicodeToGB2312(text));
}
std::size_t GBK_HELPER_EX::Gb2312ToUnicode_Ex(std::u32string& out, std::string_view gbk) {
    // Goes past the function of the same name above, which would count a zero.
    return replace(out, GBK_HELPER::Gb2312ToUnicode(gbk));
}
std::size_t GBK_HELPER_EX::UTF_8ToUnicode_Ex(std::u32string& out, std::string_view utf8) {
    std::u32string text;
    while (!utf8.empty()) {
        const base::Utf8Character next = base::takeUtf8(utf8);
        // A byte that is no valid UTF-8 becomes the character of the same number: a lone 0xE9
        // gives U+00E9.
        text += next.valid ? next.code : static_cast<unsigned char>(next.bytes[0]);
    }
    return replace(out, std::move(text));
}

std::size_t GBK_HELPER_EX::UTF_8ToGB2312(std::span<char> buffer, std::string_view utf8) {
    return write(buffer, GBK_HELPER::UTF_8ToGB2312(utf8));
}
std::size_t GBK_HELPER_EX::GB2312ToUTF_8(std::span<char> buffer, std::string_view gbk) {
    return write(buffer, GBK_HELPER::GB2312ToUTF_8(gbk));
}
std::size_t GBK_HELPER_EX::UnicodeToGB2312(std::span<char> buffer, std::u32string_view text) {
    return write(buffer, GBK_HELPER::UnicodeToGB2312(text));
}
std::size_t GBK_HELPER_EX::Gb2312ToUnicode(std::span<char32_t> buffer, std::string_view gbk) {
    return write(buffer, GBK_HELPER::Gb2312ToUnicode(gbk));
}

bool GBK_HELPER_EX::IsGBK(std::uint16_t pair) {
    // The low half is the first byte: 0xA1B0 means 0xB0, then 0xA1.
    return GBK_HELPER::IsGBK(pair & 0xFF, pair >> 8);
}
bool GBK_HELPER_EX::IsGB2312(std::uint16_t pair) {
    const int first = pair & 0xFF, second = pair >> 8;
    // Order matters: 0xA1B0 passes, while 0xB0A1 begins with 0xA1, below 0xB0, and fails.
    return first >= 0xB0 && first <= 0xF7 && second >= 0xA1 && second <= 0xFE;
}

}  // namespace game
