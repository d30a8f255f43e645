#include "hall/platform/text/Gbk.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <sstream>

#include "hall/platform/files/TestFile.h"
#include "hall/platform/text/TextCodec.h"

namespace {

void Write(const std::string& file, const std::string& content) {
    std::ofstream(file, std::ios::binary) << content;
}

// What the system's converter makes of a text.
std::string Converted(const std::string& text, const std::string& arguments) {
    const std::string in = TestFile("gbk.in"), out = TestFile("gbk.out");
    Write(in, text);
    EXPECT_EQ(std::system(("uconv " + arguments + " '" + in + "' > '" + out + "'").c_str()), 0);
    std::ostringstream read;
    read << std::ifstream(out, std::ios::binary).rdbuf();
    return read.str();
}

TEST(Gbk, EveryCodeAgreesWithTheSystemsConverter) {
    std::string codes;
    for (int first = 0x81; first <= 0xFE; ++first) {
        for (int second = 0x40; second <= 0xFE; ++second) {
            if (second != 0x7F) codes += {static_cast<char>(first), static_cast<char>(second)};
        }
    }
    ASSERT_EQ(codes.size(), 2 * 23940u);
    const std::string utf8 = GBK_HELPER::GB2312ToUTF_8(codes);
    EXPECT_TRUE(utf8 == Converted(codes, "-f windows-936-2000 -t utf-8"));
    EXPECT_TRUE(GBK_HELPER::UTF_8ToGB2312(utf8) == codes);
    EXPECT_TRUE(GBK_HELPER::UnicodeToGB2312(GBK_HELPER::Gb2312ToUnicode(codes)) == codes);
}

TEST(Gbk, EveryCharacterAgreesWithTheSystemsConverter) {
    std::u32string characters;
    for (char32_t c = 0x80; c < 0x10000; ++c) {
        if (c < 0xD800 || c > 0xDFFF) characters += {c, '\n'};
    }
    const std::string source(reinterpret_cast<const char*>(characters.data()), 4 * characters.size());
    std::istringstream theirs(
        Converted(source, "-f utf-32le -t windows-936-2000 --fallback --to-callback skip"));
    std::istringstream ours(GBK_HELPER::UnicodeToGB2312(characters));

    int lookAlikes = 0;
    std::string expected, got;
    for (std::size_t i = 0; i < characters.size(); i += 2) {
        std::getline(theirs, expected);
        std::getline(ours, got);
        const bool isControl = expected.size() == 1 && expected[0] >= 0 && expected[0] < ' ';
        ASSERT_EQ(got, expected.empty() || isControl ? "?" : expected) << std::hex << +characters[i];
        if (got != "?" && GBK_HELPER::Gb2312ToUnicode(got) != characters.substr(i, 1)) ++lookAlikes;
    }
    EXPECT_EQ(lookAlikes, 412 + 1);  // and the private character of the byte FF
}

TEST(Gbk, NicknamesComeBackButForWhatGbkLacks) {
    const struct {
        std::string utf8, gbk, back;
    } cases[] = {
        {"中·é", "\xD6\xD0\xA1\xA4\xA8\xA6", "中·é"},
        {"a😀b", "a?b", "a?b"},
        {"Ça€", "?a\x80", "?a€"},
        {"\xE0\x82\xB7", "\xA1\xA4", "·"},           // the long form of older clients
        {"中\xE4\xB8", "\xD6\xD0\xE4\xB8", "中涓"},  // cut in a character: copied
        {"\xC0\x80", "\xC0\x80", "纮"},              // no way to bring in a zero
        {"", "", ""},
    };
    for (const auto& c : cases) {
        const std::string gbk = GBK_HELPER::UTF_8ToGB2312(c.utf8);
        EXPECT_EQ(gbk, c.gbk);
        EXPECT_EQ(GBK_HELPER::GB2312ToUTF_8(gbk), c.back);
    }
    EXPECT_EQ(GBK_HELPER::UnicodeToGB2312(U"\U0001F600"), "?");
    EXPECT_EQ(GBK_HELPER::Gb2312ToUnicode("\xD6"), U"\u00D6");
}

TEST(Gbk, EndsATextWhereItBreaks) {
    const std::pair<std::string, std::string> cases[] = {{"a\xD6\xD0"
                                                          "b",
                                                          "a\xD6\xD0"
                                                          "b"},
                                                         {"a\x81\x30"
                                                          "b",
                                                          "a"},
                                                         {"\x80\xFF"
                                                          "a\xD6",
                                                          "\x80\xFF"
                                                          "a"},
                                                         {std::string("a\0b", 3), "a"}};
    for (auto [text, whole] : cases) {
        EXPECT_TRUE(ZKGPlatform::ZKGTextCodec::CheckGBKString(text));
        EXPECT_EQ(text, whole);
    }
    EXPECT_TRUE(GBK_HELPER::IsGbkString("\xD6\xD0"));
    EXPECT_FALSE(GBK_HELPER::IsGbkString("a\xD6\xD0"));
}

TEST(Gbk, CutsBetweenCharacters) {
    const std::string text = "a\xD6\xD0\xCE\xC4";  // a中文
    EXPECT_EQ(GBK_HELPER::Cut(text, 4), "a\xD6\xD0");
    EXPECT_EQ(GBK_HELPER::Cut(text), text);
    EXPECT_EQ(GBK_HELPER::Cut("ab\xC4"), "ab");

    EXPECT_EQ(GBK_HELPER::trimString("ab中文", 5, ".."), "ab中..");
    EXPECT_EQ(GBK_HELPER::trimString("a中文", 4, ".."), "a中..");
    EXPECT_EQ(GBK_HELPER::trimString("a中文", 6, ".."), "a中文");
}

TEST(TextCodec, AWholeTableFileReplacesTheTable) {
    const std::string file = TestFile("GB2312.dat");
    std::filesystem::remove(file);
    ZKGPlatform::ZKGTextCodec codec(file);
    EXPECT_EQ(codec.UTF8ToGB2312("中é"), "\xD6\xD0\xA8\xA6");

    Write(file, std::string(262143, 'x'));
    EXPECT_FALSE(codec.InitCodeTableFromFile(file));
    EXPECT_EQ(codec.GB2312ToUTF8("\xD6\xD0"), "中");

    std::string table;
    for (int i = 0; i < 65536; ++i) table += std::string("\x2D\x4E\xB0\xA1", 4);
    Write(file, table);
    EXPECT_TRUE(codec.InitCodeTableFromFile(file));
    EXPECT_EQ(codec.GB2312ToUTF8("\x81\x40"), "中");
    EXPECT_EQ(codec.UTF8ToGB2312("é"), "\xB0\xA1");
}

}  // namespace
