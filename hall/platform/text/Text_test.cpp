// The small text tools of this folder.
#include <gtest/gtest.h>

#include "hall/platform/text/Address.h"
#include "hall/platform/text/Amounts.h"
#include "hall/platform/text/Hex.h"
#include "hall/platform/text/Numbers.h"
#include "hall/platform/text/Trim.h"
#include "hall/platform/text/Url.h"
#include "hall/platform/text/Utf8.h"
#include "hall/platform/text/ZKGGBKcode.h"

namespace ZKGPlatform {
namespace {

TEST(Utf8, CutsBetweenCharacters) {
    // The text has 1 + 3 + 3 bytes, so a limit of 6 ends after the fourth byte.
    EXPECT_EQ(CutUtf8("a中文", 6), "a中");
    EXPECT_EQ(CutUtf8("a中文", 7), "a中文");
    // The last two bytes begin a character of three and are left out.
    EXPECT_EQ(Utf8ToVec("a中\xE6\x96"), (std::vector<std::string_view>{"a", "中"}));

    // Three of the six places go to the dots.
    EXPECT_EQ(SubUtf8With3Dot("一二三四五六七八九十", 6, true), "一二三...");
    // Ten characters fit into twenty, yet the dots are added.
    EXPECT_EQ(SubUtf8With3Dot("一二三四五六七八九十", 20, true), "一二三四五六七八九十...");
    EXPECT_EQ(SubUtf8With3Dot("一二三四五六七八九十", 6, false), "一二三四五六");
    EXPECT_EQ(SubUtf8With3Dot("一二三", -1, false), "");
}

TEST(Utf8, KeepsARunOfCharactersOrColumns) {
    const struct {
        bool (*cut)(std::string&, int, int);
        int start, count;
        const char* kept;  // null: refused
    } cases[] = {
        {SubUTF8String, 0, 1, "a"},       {SubUTF8String, 1, 2, "中文"},
        {SubUTF8String, 3, 1, "b"},       {SubUTF8String, 3, 2, nullptr},
        {SubUTF8String, -1, 1, nullptr},  {SubUTF8String, 0, 0, nullptr},
        {SubUTF8StringEx, 0, 3, "a中"},   {SubUTF8StringEx, 0, 4, "a中"},
        {SubUTF8StringEx, 2, 4, "文b"},   {SubUTF8StringEx, 0, 6, "a中文b"},
        {SubUTF8StringEx, 0, 7, nullptr}, {SubUTF8StringEx, 2147483647, 2147483647, nullptr},
    };
    // The text has 4 characters but 1 + 2 + 2 + 1 = 6 columns. Four columns from 0 on would end in
    // the middle of the third character, and from column 2 on the second has already begun, so
    // each is left out.
    for (const auto& c : cases) {
        std::string text = "a中文b";
        EXPECT_EQ(c.cut(text, c.start, c.count), c.kept != nullptr) << c.start << ' ' << c.count;
        // A refused cut must leave the text untouched.
        EXPECT_EQ(text, c.kept ? c.kept : "a中文b");
    }
}

TEST(Utf8, DecodesWithoutAsking) {
    using Code = ZKGZelSDKFacade::ZKGGBKcode;
    EXPECT_EQ(Code::DecodeUtfCodeTwoChar(0xC2, 0xB7), U'·');
    EXPECT_EQ(Code::DecodeUtfCodeThreeChar(0xE4, 0xB8, 0xAD), U'中');
    EXPECT_EQ(Code::DecodeUtfCodeFourChar(0xF0, 0x9F, 0x98, 0x80), U'😀');
    // The four-byte character from the line above, stretched to five bytes with leading zeros, has
    // the same value.
    EXPECT_EQ(Code::DecodeUtfCodeFiveChar(0xF8, 0x80, 0x9F, 0x98, 0x80), 0x1F600);
    // One bit from the first byte and six from each of the other five make 31 bits, all set.
    EXPECT_EQ(Code::DecodeUtfCodeSixChar(0xFD, 0xBF, 0xBF, 0xBF, 0xBF, 0xBF), 0x7FFFFFFF);
}

TEST(Utf8, EmojiBecomeBlanks) {
    // The middle dot, U+00B7, is outside the ranges of IsEmoji, while the ellipsis, U+2026, is
    // inside. The half emoji at the end is invalid and keeps its bytes.
    EXPECT_EQ(FilterEmoji("中😀·…\xF0\x9F"), "中 · \xF0\x9F");
    EXPECT_EQ(FilterEmoji(std::string(2000, 'a')).size(), 2000u);
}

TEST(Url, CodesAndDecodes) {
    // Even "-" is coded, as only letters and digits stand for themselves.
    EXPECT_EQ(URLEncode("a -é"), "a%20%2D%C3%A9");
    EXPECT_EQ(URLDecode("%4a%4A+b"), "JJ b");
    EXPECT_EQ(URLDecode("100%"), "100%");
    // One character behind the "%" is too few, so nothing is decoded.
    EXPECT_EQ(URLDecode("100%4"), "100%4");
}

TEST(Hex, BytesAndBack) {
    std::vector<std::uint8_t> bytes(5000, 0x4A);
    bytes.back() = 0xFF;
    const std::string hex = BufferToHexString(bytes);
    // 5000 bytes give 10000 digits, and the last four belong to the last two bytes.
    EXPECT_EQ(hex.substr(9996), "4aff");
    EXPECT_EQ(HexStringToBuffer(hex), bytes);
    // The pairs are 0a, Ff, zz, 4z and z4; the odd 1 is left out.
    EXPECT_EQ(HexStringToBuffer("0aFfzz4zz41"), (std::vector<std::uint8_t>{0x0A, 0xFF, 0, 4, 0}));
    // Here a foreign character counts as 0 in its own place, so 4z is 0x40 and z4 is 4.
    EXPECT_EQ(HexToBytes("0aFfzz4zz41"), (std::vector<std::uint8_t>{0x0A, 0xFF, 0, 0x40, 4}));
    EXPECT_EQ(_BytesToHex(HexToBytes("0aff")), "0AFF");
    EXPECT_EQ(StringToHexString("4a6B7"), "Jk");
    for (const char* text : {"1f", "1F", "01F"}) EXPECT_EQ(StringToHex(text), 31);
    // Sixteen digits fill all 64 bits, which is -1 as a signed number.
    EXPECT_EQ(StringToHex("ffffffffffffffff"), -1);
}

TEST(Numbers, AsText) {
    // Zero still has one digit, so nine zeros go before it.
    EXPECT_EQ(getCgiUin(0), "o0000000000");
    EXPECT_EQ(getCgiUin(12345), "o0000012345");
    EXPECT_EQ(getCgiUin(4000000000), "o4000000000");
    EXPECT_EQ(int64ToStringTwoColwidth(7) + int64ToStringTwoColwidth(12), "0712");
    // The largest 64-bit number; reading stops at the space.
    EXPECT_EQ(StringToLong("18446744073709551615 and more"), 18446744073709551615u);
    // The byte 0xFF counts as -1, so its part is 1 ^ -1 = -2, added modulo 2^32.
    EXPECT_EQ(GetSumFromStringXOR("a\xFF", 1), ('a' ^ 1) + (1u ^ -1));
}

TEST(Trim, Texts) {
    // StringTrim works in place, so the helper takes a copy and returns it.
    const auto trimmed = [](std::string text, std::size_t maxBytes) {
        StringTrim(text, maxBytes);
        return text;
    };
    EXPECT_EQ(trimmed("  ab  ", 10), "ab");
    EXPECT_EQ(trimmed("   ", 10), "   ");
    // Four bytes would split the second Chinese character, so three are kept.
    EXPECT_EQ(trimmed("a\xD6\xD0\xCE\xC4", 4), "a\xD6\xD0");

    const auto cut = [](std::string text) {
        CutTrailSpec(text);
        return text;
    };
    EXPECT_EQ(cut("abc/<f=1>"), "abc");
    // Both tags go, one per round, along with the space behind them; the ">" before them belongs
    // to no tag.
    EXPECT_EQ(cut("x>/<f=1>/<g=2> "), "x>");
    EXPECT_EQ(cut("a/b<f=1>"), "a/b<f=1>");
    // Without a tag even the spaces at the end stay.
    EXPECT_EQ(cut("abc  "), "abc  ");

    std::vector<std::string> parts = {"before"};
    // The new pieces go behind "before", and the empty ones between and after the commas are
    // dropped.
    split("a,,b\tc,", ",", parts);
    split("::d::e", "::", parts);
    // An empty separator gives the whole text as one piece.
    split("f", "", parts);
    EXPECT_EQ(parts, (std::vector<std::string>{"before", "a", "b c", "d", "e", "f"}));

    EXPECT_TRUE(IsStringEmpty("\t  "));
    EXPECT_FALSE(IsStringEmpty(" a"));
}

TEST(Amounts, InChineseUnits) {
    // Whole thousands below 10000 are shortened, other numbers there are not. Larger ones keep
    // every digit behind the point, so 10001 is not rounded to 1.
    const std::pair<std::int64_t, const char*> numbers[] = {
        {0, "0千"},          {1234, "1234"},     {3000, "3千"},
        {9999, "9999"},      {10000, "1万"},     {10001, "1.0001万"},
        {12345, "1.2345万"}, {100000000, "1亿"}, {100000001, "1.00000001亿"},
    };
    for (const auto& [number, text] : numbers) EXPECT_EQ(translateNum2Chinese(number), text);

    // Only the largest unit is shown, rounded down: 3599 seconds are 59 minutes and 59 seconds.
    const std::pair<int, const char*> durations[] = {
        {-5, "-5秒"}, {0, "0秒"}, {60, "1分钟"}, {3599, "59分钟"}, {3600, "1小时"}, {86400 + 60, "1天"},
    };
    for (const auto& [seconds, text] : durations) EXPECT_EQ(timeSecond2Chinese(seconds), text);
}

TEST(Address, FirstNumberLowest) {
    // The first number, 10 or 0x0A, ends up in the lowest byte.
    EXPECT_EQ(SorvGame::sdk_inet_addr("10.2.3.255"), 0xFF03020Au);
    for (const char* text : {"", "10.0.0", "10.0.0.256", "host"})
        EXPECT_EQ(SorvGame::sdk_inet_addr(text), 0u);
    EXPECT_EQ(SorvGame::sdk_htons(0x0A0B), 0x0B0A);
    EXPECT_EQ(SorvGame::sdk_ntohl(0x0A0B0C0D), 0x0D0C0B0Au);
}

}  // namespace
}  // namespace ZKGPlatform
