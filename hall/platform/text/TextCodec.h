// The conversions of Gbk.h over a code table that a file may replace.
//
//     ZKGTextCodec codec(appPath + "GB2312.dat");   // code page 936 when there is no such file
//     codec.UTF8ToGB2312("中");
//
// A table file holds 65536 entries of two little-endian 16-bit numbers: the Unicode character of the GBK code
// with the entry's number, and the GBK code of the Unicode character with that number. The first byte of a
// GBK code is the low one; a code of a single byte from 0x80 on has 0xFF above it.
#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "hall/platform/text/Gbk.h"

namespace ZKGPlatform {

class ZKGTextCodec {
public:
    ZKGTextCodec();
    explicit ZKGTextCodec(const std::filesystem::path& tableFile);

    // Takes a whole table or nothing. Not while another thread converts.
    bool InitCodeTableFromFile(const std::filesystem::path& tableFile);

    std::string UTF8ToGB2312(std::string_view utf8) const;
    std::string GB2312ToUTF8(std::string_view gbk) const;
    std::string UnicodeToGB2312(std::u32string_view text) const;
    std::u32string GB2312ToUnicode(std::string_view gbk) const;

    // These need no table.
    static bool CheckGBKString(std::string& gbk);  // false for an empty text
    static constexpr auto& IsGBKChar = GBK_HELPER::IsGBK;
    static constexpr auto& IsGBKLeadByte = GBK_HELPER::IsGBKHeadByte;
    static constexpr auto& IsGB2312Char = GBK_HELPER::IsGB2312;

private:
    struct Entry {
        std::uint16_t unicode = 0;
        std::uint16_t gbk = 0;
    };
    static std::vector<Entry> CodePage936();

    void AppendGbk(std::string& out, char32_t character) const;
    template <class Character, class Byte>
    void DecodeGbk(std::string_view gbk, Character character, Byte byte) const;

    std::vector<Entry> table_;
};

}  // namespace ZKGPlatform
