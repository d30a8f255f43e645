// The conversions of Gbk.h in every form that callers with texts and buffers of their own need:
//
//     std::string gbk = GBK_HELPER_EX::UTF_8ToGB2312(text);
//     GBK_HELPER_EX::UTF_8ToGB2312_Ex(gbk, text);               // the same, in place of what stood there
//     char buffer[32];
//     GBK_HELPER_EX::UTF_8ToGB2312(buffer, text);
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace game::GBK_HELPER_EX {

// --- A new text. All but the second put a zero behind it, which counts in its length.
std::string UTF_8ToGB2312(std::string_view utf8);
std::string GB2312ToUTF_8(std::string_view gbk);
std::string UnicodeToGB2312(std::u32string_view text);
std::u32string Gb2312ToUnicode(std::string_view gbk);

// --- In place of an old text. They answer its length; the first three count a zero behind it.
std::size_t UTF_8ToGB2312_Ex(std::string& out, std::string_view utf8);
std::size_t GB2312ToUTF_8_Ex(std::string& out, std::string_view gbk);
std::size_t UnicodeToGB2312_Ex(std::string& out, std::u32string_view text);
std::size_t Gb2312ToUnicode_Ex(std::u32string& out, std::string_view gbk);
std::size_t UTF_8ToUnicode_Ex(std::u32string& out, std::string_view utf8);

// --- Into a buffer, without a zero. They answer how much they have written: all, or nothing when it is too small. Without
// a buffer ({}) they answer how much it would be.
std::size_t UTF_8ToGB2312(std::span<char> buffer, std::string_view utf8);
std::size_t GB2312ToUTF_8(std::span<char> buffer, std::string_view gbk);
std::size_t UnicodeToGB2312(std::span<char> buffer, std::u32string_view text);
std::size_t Gb2312ToUnicode(std::span<char32_t> buffer, std::string_view gbk);

// --- Of two bytes, the first in the low half. GB2312 stands for its Chinese characters alone.
bool IsGBK(std::uint16_t pair);
bool IsGB2312(std::uint16_t pair);

}  // namespace game::GBK_HELPER_EX
