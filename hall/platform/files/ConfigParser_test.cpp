/*
 * Checks the settings parser, the byte stream, the login helpers and the image reader against
 * small literal inputs. The settings tests feed text to NTMConfig and look each pair up again, so
 * a parsing rule shows as the value that comes back. Tests that need a file write it first under a
 * path from TestFile and then read it through the class under test. Each test builds its own
 * objects, so none relies on another having run before it.
 */
#include "hall/platform/files/ConfigParser.h"

#include <gtest/gtest.h>

#include "base/WholeFile.h"
#include "hall/platform/files/LoginInfo.h"
#include "hall/platform/files/ReadImgData.h"
#include "hall/platform/files/TestFile.h"

namespace SorvGame {
namespace {

// The default "(none)" comes back for a missing key, so a single string comparison tells a stored
// value from no value.
std::string Value(const NTMConfig& config, std::string_view section, std::string_view key) {
    std::string value;
    config.GetString(section, key, value, "(none)");
    return value;
}

TEST(ConfigParser, ReadsWhatServersAndEditorsWrite) {
    NTMConfig config;
    ASSERT_TRUE(
        config.OpenText("before=1\r\n"
                        "# key=comment\n"
                        "  [a] rest of the line\r\n"
                        "x=1\r\n"
                        "y = two words\n"
                        "z\t=\tTrue\n"
                        "empty =\n"
                        "\ttab=1\n"
                        "[b]\nx=2\n[a]\nx=3\nlast=4.5"));
    // The later [a] reopens the section, so its x=3 replaces x=1. A value ends at its first blank,
    // which leaves "two" of "two words". A pair without a value, a line that starts with a tab and
    // a pair ahead of the first header can't be found in [a].
    const std::pair<const char*, const char*> expected[] = {
        {"x", "3"},          {"y", "two"},      {"z", "True"},       {"last", "4.5"},
        {"empty", "(none)"}, {"tab", "(none)"}, {"before", "(none)"}};
    for (const auto& [key, value] : expected) EXPECT_EQ(Value(config, "a", key), value) << key;
    EXPECT_EQ(Value(config, "b", "x"), "2");
    // Section names are matched with their case.
    EXPECT_EQ(Value(config, "A", "x"), "(none)");

    int number = 0;
    float real = 0;
    bool truth = false;
    // The text "4.5" read as an integer gives 4: the digits in front of the point count and the
    // default 7 is not used.
    EXPECT_TRUE(config.GetInteger("a", "last", number, 7) && number == 4);
    EXPECT_TRUE(!config.GetInteger("a", "none", number, 7) && number == 7);
    EXPECT_TRUE(config.GetFloat("a", "last", real, 0) && real == 4.5f);
    EXPECT_TRUE(config.GetBoolean("a", "z", truth, false) && truth);
    // A value that is there but isn't a truth word reads as false and counts as found; the default
    // true serves missing keys.
    EXPECT_TRUE(config.GetBoolean("a", "y", truth, true) && !truth);

    config.Close();
    EXPECT_EQ(Value(config, "a", "x"), "(none)");
}

TEST(ConfigParser, RefusesWhatIsTooLongOrCutOff) {
    // These are the greatest lengths accepted: 33 for a section, 257 for a key and 255 for a
    // value. The loop below adds one character to each in turn.
    const std::string section(33, 's'), key(257, 'k'), value(255, 'v');
    NTMConfig config;
    EXPECT_TRUE(config.OpenText("[" + section + "]\n" + key + "=" + value));
    for (const std::string& text : {"[" + section + "s]\n", "[s]\n" + key + "k=1", "[s]\nk=" + value + "v",
                                    std::string("[s"), std::string("[s]\nkey"), std::string("[s]\nkey ")}) {
        EXPECT_FALSE(config.OpenText(text)) << text;
        // The config was open from the text above, so a refused text also drops what was loaded
        // before.
        EXPECT_FALSE(config.IsOpen());
    }
    EXPECT_FALSE(config.Open(TestFile("none.ini")));
}

TEST(ConfigParser, LongPairsSurviveAFile) {
    const std::string file = TestFile("pairs.ini"), key(257, 'k'), value(255, 'v');
    NTMConfig written;
    EXPECT_TRUE(written.WriteInteger("s", "first", -2147483647));
    EXPECT_TRUE(written.WriteString("s", key, value));
    EXPECT_TRUE(written.WriteBoolean("s", "last", true));
    ASSERT_TRUE(written.Write(file));
    // The layout is part of the contract: key, tab, equals sign, blank, value, with pairs in the
    // order they were written.
    EXPECT_EQ(base::readFile(file),
              "[s]\nfirst\t= -2147483647\n" + key + "\t= " + value + "\nlast\t= True\n");

    NTMConfig read;
    ASSERT_TRUE(read.Open(file));
    EXPECT_EQ(Value(read, "s", key), value);
    EXPECT_EQ(Value(read, "s", "last"), "True");
}

TEST(ConfigParser, StoresNothingThatWouldReadBackAsSomethingElse) {
    NTMConfig config;
    ASSERT_TRUE(config.OpenText("[s]\nk=old"));
    // Each case would change its meaning on the way through a file: a line break starts a second
    // pair, "two words" would come back as "two", and a key "a=b" would split at its first equals
    // sign.
    const struct {
        const char *section, *key, *value;
    } cases[] = {{"s", "k", "a\nadmin=1"}, {"s", "k", "two words"}, {"s", "k", ""},   {"s", "a=b", "1"},
                 {"s", "#k", "1"},         {"s", "[x]\nk", "1"},    {"a]", "k", "1"}, {"", "k", "1"}};
    for (const auto& c : cases) EXPECT_FALSE(config.WriteString(c.section, c.key, c.value)) << c.key;
    EXPECT_FALSE(config.WriteString("s", "k", std::string(256, 'v')));
    EXPECT_EQ(Value(config, "s", "k"), "old");
}

TEST(FileMemoryReadStream, EndsAsItsSourceDoes) {
    const auto all = [](FileMemoryReadStream& stream) {
        std::vector<int> got;
        while (!stream.IsEnd()) got.push_back(stream.Get());
        return got;
    };
    ASSERT_TRUE(base::replaceFile(TestFile("bytes"), "a\xFF"));
    FileMemoryReadStream file(TestFile("bytes")), memory("a\xFF", 2);
    // A file stream learns of its end by a Get that finds nothing, so the loop collects EOF as a
    // last element. The byte 0xFF must stay 255 and not turn into EOF.
    EXPECT_EQ(all(file), (std::vector{'a' + 0, 0xFF, EOF}));
    EXPECT_EQ(all(memory), (std::vector{'a' + 0, 0xFF}));
    EXPECT_EQ(memory.Get(), 0);
    // Close rewinds memory, so the next Get gives the first byte again.
    memory.Close();
    EXPECT_EQ(memory.Get(), 'a');
    EXPECT_TRUE(FileMemoryReadStream(TestFile("none")).IsFailed());
}

TEST(LoginInfo, RandomTextsAreNeverMisread) {
    const std::string text = ZKGLoginInfo::RandStr(5000);
    EXPECT_EQ(text.size(), 5000u);
    // The alphabet has 24 capitals, 24 small letters and 8 digits, 56 in all. In 5000 characters
    // each comes about 89 times on average, so all should turn up.
    EXPECT_EQ(std::set(text.begin(), text.end()).size(), 56u);
    EXPECT_EQ(text.find_first_of("LOlo01"), text.npos);
    for (const auto& [digit, value] : std::map<char, int>{{'7', 7}, {'c', 12}, {'C', 0}, {'g', 0}})
        EXPECT_EQ(ZKGLoginInfo::HexCharToInt(digit), value) << digit;
}

TEST(ReadImgData, FillsABufferThatHasRoomForAll) {
    const std::string file = TestFile("picture");
    ASSERT_TRUE(base::replaceFile(file, "first half, second half"));
    std::array<std::uint8_t, 23> buffer{};
    // The text has 23 bytes: room for 22 gives 0 and leaves the buffer as it was.
    EXPECT_EQ(ZKGPlatform::readImgDataFrom(file, std::span(buffer).first(22)), 0u);
    EXPECT_EQ(buffer[0], 0);
    EXPECT_EQ(ZKGPlatform::readImgDataFrom(file, buffer), 23u);
    EXPECT_EQ(buffer[22], 'f');
}

}  // namespace
}  // namespace SorvGame
