/*
 * Counts, cuts, splits and converts texts for the screens. Counting and cutting step through UTF-8
 * with firstCharacter, so they agree on where a character ends and never split a whole one.
 * Conversions go to GBK_HELPER_EX, and log lines get their values through fill.
 */
#include "game/text/TextUtils.h"

#include <algorithm>

#include "base/Utf8.h"
#include "game/text/GBK_HELPER_EX.h"
#include "hall/log/Log.h"
#include "hall/platform/text/Utf8.h"

namespace game {
namespace {

constexpr std::size_t kLongestNick = 128;

// The length of a character follows from its first byte; 0 at the end of the text.
std::size_t firstCharacter(std::string_view text) {
    // A zero byte ends the text too, so "ab", a zero and "cd" count as 2.
    if (text.empty() || !text[0]) return 0;
    // A last character that lacks bytes is as long as what is left, which keeps the callers within
    // the text.
    return std::min({base::utf8Length(text[0]), std::size_t(4), text.size()});
}

}  // namespace

int Utils::getUtf8Length(std::string_view text) {
    int count = 0;
    while (const std::size_t size = firstCharacter(text)) {
        text.remove_prefix(size);
        ++count;
    }
    return count;
}

std::string Utils::CutUTF8String(std::string_view text, int count) {
    std::size_t end = 0;
    // The first step comes before the count is looked at, so a count of 0 still gives one
    // character. At the end of the text each step adds 0.
    do end += firstCharacter(text.substr(end));
    while (--count > 0);
    return std::string(text.substr(0, end));
}

std::string Utils::ShortenUTF8String(std::string_view text, int count) {
    // The dots come on top of the count: "abcde" with 3 becomes "abc...", while "abc" stays as it
    // is.
    return getUtf8Length(text) > count ? CutUTF8String(text, count) + "..." : std::string(text);
}

std::string Utils::CutUTF8StringWithWidth(std::string_view text, int width) {
    const std::string cut = CutUTF8String(text, width);
    // Unlike ShortenUTF8String, a text of exactly this many characters gets dots too.
    return !cut.empty() && getUtf8Length(cut) >= width ? cut + "..." : cut;
}

std::string Utils::FilterEmojp(std::string_view text) {
    // Emoji go first, so that they don't use up the length that is allowed.
    return std::string(ZKGPlatform::CutUtf8(ZKGPlatform::FilterEmoji(text), kLongestNick));
}

std::string Utils::UTF_8ToGB2312(std::string_view text) {
    return GBK_HELPER_EX::UTF_8ToGB2312(text);
}
std::string Utils::GB2312ToUTF_8(std::string_view gbk) {
    return GBK_HELPER_EX::GB2312ToUTF_8(gbk);
}

void Utils::string_replace(std::string& text, std::string_view from, std::string_view to) {
    // An empty text is found everywhere, and the loop would not end. For the same reason the
    // search goes on behind what was put in: "a" to "aa" would otherwise meet its own result.
    if (from.empty()) return;
    for (std::size_t at = text.find(from); at != text.npos; at = text.find(from, at + to.size()))
        text.replace(at, from.size(), to);
}

void Utils::string_split(std::string_view text, std::string_view separator,
                         std::vector<std::string>& pieces) {
    // Pieces are added to those already there, empty ones included: "a,,b" gives "a", "" and "b".
    // With an empty separator the text stays in one piece.
    for (std::size_t end; !separator.empty() && (end = text.find(separator)) != text.npos;) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    pieces.emplace_back(text);
}

bool Utils::StringToChar(std::string_view text, std::span<char> buffer) {
    // Equal sizes fail as well, since the zero needs room: 4 characters take a buffer of 5. On
    // failure the buffer is left as it was.
    if (text.size() >= buffer.size()) return false;
    *std::ranges::copy(text, buffer.begin()).out = '\0';
    return true;
}

void Utils::_log(int level, std::string_view file, int line, std::string_view tag, std::string_view format,
                 std::initializer_list<PlaceholderValue> values) {
    using enum hall::LogLevel;
    hall::log(level == 0   ? Warning
              : level == 2 ? Error
                           : Info,
              tag, fill("%s:%d ", {file, line}) + fill(format, values));
}

engine::Colour Utils::ccc3FromRGBValue(int rgb) {
    // Each cast keeps the lowest eight bits: 0xFF8000 gives 255, 128, 0, and anything above 24
    // bits is dropped.
    return {std::uint8_t(rgb >> 16), std::uint8_t(rgb >> 8), std::uint8_t(rgb)};
}

}  // namespace game
