// GBK, the two-byte Chinese text encoding of the game's servers (Windows code page 936).
//
//     std::string nick = GBK_HELPER::UTF_8ToGB2312("中·é");     // never longer than its source
//     std::string shown = GBK_HELPER::GB2312ToUTF_8(reply);
//
// A character without a GBK form becomes a look-alike or "?". Bytes that make no whole character, such as the
// rest of a text that was cut, are copied as they stand. TextCodec.h does the same over a table from a file.
#pragma once

#include <cstddef>
#include <filesystem>
#include <string>
#include <string_view>

namespace GBK_HELPER {

std::string UTF_8ToGB2312(std::string_view utf8);
std::string GB2312ToUTF_8(std::string_view gbk);
std::string UnicodeToGB2312(std::u32string_view text);
std::u32string Gb2312ToUnicode(std::string_view gbk);

constexpr bool IsGBKHeadByte(unsigned char byte) {
    return byte >= 0x81 && byte <= 0xFE;
}
constexpr bool IsGBK(unsigned char first, unsigned char second) {
    return IsGBKHeadByte(first) && second >= 0x40 && second <= 0xFE && second != 0x7F;
}
// One of the Chinese characters that GB2312 has.
constexpr bool IsGB2312(unsigned char first, unsigned char second) {
    return first >= 0xB0 && first <= 0xF7 && second >= 0xA1 && second <= 0xFE;
}

// Whether a text begins with a character of two bytes.
constexpr bool IsGbkString(std::string_view text) {
    return text.size() >= 2 && IsGBK(text[0], text[1]);
}

// Ends a text in front of the first byte that belongs to no character.
void GBKStringCheker(std::string& gbk);

// Has all conversions use the table of a file, as TextCodec.h describes it. Not while another thread converts.
bool InitCodeTableFromeFile(const std::filesystem::path& tableFile);

// The longest beginning of a GBK text that has at most maxBytes bytes and ends between two characters.
std::string_view Cut(std::string_view gbk, std::size_t maxBytes = std::string_view::npos);

// Cuts UTF-8 text to show to a number of GBK bytes (rounded down to an even one) and puts the suffix, in GBK,
// behind what is left. A text that fits comes back as it is.
std::string trimString(std::string_view utf8, std::size_t maxBytes, std::string_view suffix);

}  // namespace GBK_HELPER
