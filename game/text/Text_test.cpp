/*
 * Holds the text helpers to what their callers rely on, mostly at the edges: torn UTF-8, unknown
 * keys, broken XML, buffers one byte too small, days that don't exist. No test depends on another,
 * but two of them read real data: textOf looks into the string table of the build, and
 * parseWithFile has to find strings.xml. A changed text there can fail a test without any change
 * in the code.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Files.h"
#include "game/text/GBK_HELPER_EX.h"
#include "game/text/NumberUtils.h"
#include "game/text/StringParser.h"
#include "game/text/TextUtils.h"
#include "game/text/TimeText.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(StringParser, ReadsTextsAsTheyStand) {
    StringParser texts("");
    // Entities are decoded, but blanks at the edges stay. Of two entries with one name the later
    // wins, so "b" is 2.
    ASSERT_TRUE(
        texts.initWithString("<r><string name='a'> 输&amp;赢 &#65;&lt;\n </string><string name='b'>1</string>"
                             "<string name='b'>2</string><string name='blank'> \t\n</string>"
                             "<other name='o'>text</other><string>nameless</string></r>"));
    EXPECT_EQ(*texts.getString("a"), " 输&赢 A<\n ");
    EXPECT_EQ(*texts.getString("b"), "2");
    // "blank" holds white space alone, "o" belongs to another tag, "A" differs from "a" in case,
    // and the empty name would find the nameless entry if that were kept.
    for (const char* none : {"blank", "o", "A", ""}) EXPECT_EQ(texts.getString(none), nullptr) << none;
}

TEST(StringParser, OnlyAWholeTableReplacesTheOldOne) {
    StringParser texts("");
    // The text breaks off inside "b". That is a failure, yet "a" is taken over.
    EXPECT_FALSE(texts.initWithString("<r><string name='a'>1</string><string name='b'>"));
    EXPECT_EQ(*texts.getString("a"), "1");  // better than nothing
    // With a table in place, the same kind of failure changes nothing: "a" remains 1.
    EXPECT_FALSE(texts.initWithString("<r><string name='a'>2</string>"));
    EXPECT_FALSE(texts.initWithFile("no such file"));
    EXPECT_EQ(*texts.getString("a"), "1");
    EXPECT_TRUE(texts.initWithString("<r><string name='c'>3</string></r>"));
    EXPECT_EQ(texts.getString("a"), nullptr);
}

TEST(StringParser, ATableOfOnesOwnIsWholeOrNone) {
    const auto texts = StringParser::parseWithString("<r><string name='a'>1</string></r>");
    ASSERT_TRUE(texts);
    EXPECT_EQ(*texts->getString("a"), "1");
    // Unlike initWithString, this gives no half table, even to a caller who has nothing yet.
    EXPECT_FALSE(StringParser::parseWithString("<r><string name='a'>1</string>"));
    EXPECT_FALSE(StringParser::parseWithFile("no such file"));
    EXPECT_TRUE(StringParser::parseWithFile("strings.xml"));
}

TEST(Format, PutsValuesIntoTheirPlaces) {
    EXPECT_EQ(fill("%s第%d步，%02d:%02u，%.1f%%", {"红方", 12, 5, 7u, 99.5}), "红方第12步，05:07，99.5%");
    // The value's own type decides, not the letter: a text may stand for %lld, a number for %s.
    EXPECT_EQ(fill("%lld %s", {std::string_view("12345678901"), 3}), "12345678901 3");
}

TEST(Format, ATextFromOutsideDoesNoHarm) {
    // The first %s takes 7. %n and %*d are no places here and use up no value, so the second %s
    // takes the text "%s", which isn't read again as a place. Now the values are spent, and %d and
    // the last % stand as they are.
    EXPECT_EQ(fill("%s%n%*d%s%d 100%", {7, "%s"}), "7%n%*d%s%d 100%");
    EXPECT_EQ(fill("%s %s", {"one"}), "one %s");
    EXPECT_EQ(fill("no place", {1}), "no place");
}

TEST(Strings, TheTableOfThisBuildHasItsPlacesWhereCallersExpectThem) {
    EXPECT_EQ(textOf("no such key"), "");
    EXPECT_EQ(textOf("no such key", {1}), "");
    EXPECT_EQ(textOf("NetworkTips", {"..", 9}), "正在获取您的资料..（9秒）");
    const struct {
        std::size_t places;
        std::vector<const char*> keys;
    } formats[] = {
        {1, {"Center_Control_Forbid",  "VelmoEvent1",           "VelmoEvent2",
             "LayoutUnlockTips1",      "LayoutUnlockTips2",     "GAME_MATCH_TIPS",
             "GAME_MATCH_TIPS2",       "ERR_ENTER_ROOM",        "SitDownFail",
             "ERR_TABLE_READY",        "can_not_get_reward",    "StoreGetDataFail",
             "DQMarketBuy4",           "DQMarketNotEnoughTip",  "ActivityTicketItemInfo",
             "ActivityAccLoginLimit",  "ActivityChargeLimit",   "ActivityVIPLevelLimit",
             "ActivityVipDesc3",       "ItemLeftHour",          "ItemLeftDay",
             "FFCannotAttackFlag",     "JiesuanJiacheng01",     "SCORE_AVOID_FALL_IN1",
             "SCORE_AVOID_FALL_IN1_2", "SCORE_AVOID_FALL_IN2",  "SCORE_AVOID_FALL_IN2_2",
             "MATCH_RULER_TEXT_TIME",  "MATCH_RULER_TEXT_TIME2"}},
        {2, {"NetworkTips", "ActivityKeyExchangeLimit", "VipDailyGetTips"}},
        {5, {"MATCH_RULER_TEXT_DUANWEI"}},
    };
    const std::string_view values[] = {"<1>", "<2>", "<3>", "<4>", "<5>"};
    for (const auto& [places, keys] : formats) {
        for (const char* key : keys) {
            // All five values go to each format. Those without a place are dropped, so as many
            // show up as the format has places.
            const std::string text = textOf(key, {values[0], values[1], values[2], values[3], values[4]});
            const auto shown =
                std::ranges::count_if(values, [&](auto value) { return text.find(value) != text.npos; });
            EXPECT_EQ(std::size_t(shown), places) << key;
            EXPECT_EQ(text.find('%'), text.npos) << key;
        }
    }
}

TEST(TextUtils, CountsAndCutsBetweenCharacters) {
    // 0x80 can't begin a character, so counting stops after "a". A character torn off by the end
    // of the text still counts as one.
    for (const auto& [text, length] :
         {std::pair("abc", 3), {"红旗", 2}, {"a\x80z", 1}, {"", 0}, {"a\xE7\xBA", 2}})
        EXPECT_EQ(Utils::getUtf8Length(text), length) << text;

    EXPECT_EQ(Utils::CutUTF8String("四国军棋四国军棋四国", 7), "四国军棋四国军");
    EXPECT_EQ(Utils::CutUTF8String("😀旗", 0), "😀");
    EXPECT_EQ(Utils::CutUTF8String("", 3), "");
    EXPECT_EQ(Utils::CutUTF8StringWithWidth("abcd", 5), "abcd");
    // Five characters reach the width, so the dots come although nothing was cut off.
    EXPECT_EQ(Utils::CutUTF8StringWithWidth("abcde", 5), "abcde...");
    EXPECT_EQ(Utils::CutUTF8StringWithWidth("四国军棋真好", 5), "四国军棋真...");
}

TEST(TextUtils, EmojiBecomeBlanks) {
    // The ellipsis turns into a blank as well, while U+1F900 stays.
    EXPECT_EQ(Utils::FilterEmojp("a😀b…🤀"), "a b 🤀");
    EXPECT_EQ(Utils::FilterEmojp(std::string(200, 'a')).size(), 128u);
    std::string nick;
    for (int i = 0; i < 50; ++i) nick += "棋";
    // 42 characters of 3 bytes make 126. A 43rd would end at 129, past the limit, and isn't split.
    EXPECT_EQ(Utils::FilterEmojp(nick), nick.substr(0, 126));
}

TEST(TextUtils, AServersTextEndsInAZeroAndGoesOnAfterAnEmoji) {
    using namespace std::string_literals;
    // The emoji has no code there and becomes a question mark. The suffix s keeps the zero in the
    // expected text.
    EXPECT_EQ(Utils::UTF_8ToGB2312("一😀a"), "\xD2\xBB?a\0"s);
    // No suffix here: a zero at the end of this result would make the two unequal. The lone first
    // byte of a pair is passed on as it is.
    EXPECT_EQ(Utils::GB2312ToUTF_8("\xD2\xBB\xA1\xA4\xD2"), "一·\xD2");
}

TEST(TextUtils, DecodesAddresses) {
    EXPECT_EQ(Utils::URLDecode("%4a%4A+%e4%b8%80%2"), "JJ 一%2");
    EXPECT_EQ(Utils::URLDecode("%"), "%");
    // Even - _ and . are escaped, and a blank becomes %20, not +.
    EXPECT_EQ(Utils::URLEncode("a-_. é"), "a%2D%5F%2E%20%C3%A9");
}

TEST(TextUtils, EveryFormOfAConversionCountsItsZeroAsItsCallersExpect) {
    using namespace std::string_literals;
    namespace Gbk = GBK_HELPER_EX;
    char buffer[4] = "xyz";
    // An empty buffer only asks for the size: 2 bytes and 1, without a zero.
    EXPECT_EQ(Gbk::UTF_8ToGB2312({}, "一a"), 3u);
    EXPECT_EQ(Gbk::UTF_8ToGB2312(std::span(buffer, 2), "一a"), 0u);
    EXPECT_STREQ(buffer, "xyz");
    EXPECT_EQ(Gbk::UTF_8ToGB2312(buffer, "一"), 2u);
    EXPECT_EQ(std::string(buffer, 4), "\xD2\xBBz\0"s) << "no zero follows";

    std::string text = "old";
    // 3 bytes of UTF-8 and the zero.
    EXPECT_EQ(Gbk::GB2312ToUTF_8_Ex(text, "\xD2\xBB"), 4u);
    EXPECT_EQ(text, "一\0"s);
    std::u32string wide;
    // This form leaves the zero out; the one without _Ex puts it in.
    EXPECT_EQ(Gbk::Gb2312ToUnicode_Ex(wide, "\xD2\xBB"), 1u);
    EXPECT_EQ(Gbk::Gb2312ToUnicode("\xD2\xBB"), U"一\0"s);
    EXPECT_EQ(Gbk::UTF_8ToUnicode_Ex(wide, "a一"), 2u);
    EXPECT_EQ(wide, U"a一");
    // The pair is passed with its first byte low, so D2 BB is 0xBBD2.
    EXPECT_TRUE(Gbk::IsGB2312(0xBBD2) && Gbk::IsGBK(0x4081));
    EXPECT_FALSE(Gbk::IsGB2312(0x4081));
}

TEST(TextUtils, CopiesIntoABufferOnlyWhatFits) {
    char buffer[3] = "";
    EXPECT_FALSE(Utils::StringToChar("abc", buffer));
    EXPECT_STREQ(buffer, "");
    EXPECT_TRUE(Utils::StringToChar("ab", buffer));
    EXPECT_STREQ(buffer, "ab");
}

TEST(NumberUtils, ComparesLimitsAndDecodes) {
    EXPECT_TRUE(Utils::FloatIsEqual(1, 1.00005f));
    EXPECT_FALSE(Utils::FloatIsEqual(1, 1.0002f));
    EXPECT_EQ(Utils::LimitRange(15, 0, 10), 10);
    EXPECT_EQ(Utils::LimitRange(-3, 0, 10), 0);
    EXPECT_EQ(Utils::DecodeEmoji(0xC3, 0xA9), U'é');
    EXPECT_EQ(Utils::DecodeEmoji(0xF0, 0x9F, 0x98, 0x80), U'😀');
    // The old six-byte form: 1 bit from the first byte and 6 from each of the five others make 31.
    EXPECT_EQ(Utils::DecodeEmoji(0xFD, 0xBF, 0xBF, 0xBF, 0xBF, 0xBF), char32_t(0x7FFFFFFF));
    EXPECT_EQ(Utils::fromHex('b') * 16 + Utils::fromHex('7'), 0xB7);
    EXPECT_EQ(Utils::toHex(11), 'B');
}

TEST(TextUtils, ReplacesAndSplits) {
    std::string text = "{0},{0}";
    // The new text contains the old one. What was put in isn't searched again, or this would not
    // end.
    Utils::string_replace(text, "{0}", "x{0}");
    Utils::string_replace(text, "", "endless");
    EXPECT_EQ(text, "x{0},x{0}");
    std::vector<std::string> pieces{"before"};
    Utils::string_split("a,,b,", ",", pieces);
    // Pieces are added behind what the vector holds, and empty ones count, also the one after the
    // last comma.
    EXPECT_THAT(pieces, ElementsAre("before", "a", "", "b", ""));
    EXPECT_EQ(Utils::ccc3FromRGBValue(0xFF8000), (engine::Colour{255, 128, 0, 255}));
}

TEST(TimeText, DaysAndTimesOfConfiguration) {
    const auto days = [](const char* from, const char* to) {
        return daysBetween2Date(from, to).value_or(9999);
    };
    EXPECT_EQ(days("2024/12/31", "2025/01/01"), 1);
    // 2024 has a 29 February, hence 2 days and not 1. The clock time behind the date is ignored.
    EXPECT_EQ(days("2024/03/01", "2024-02-28 08:00:00"), -2);
    EXPECT_EQ(days("2025/01/01", "2024/12/31"), -1);
    for (const char* nonsense : {"abc", "", "2023-02-29", "1900/02/29"})
        EXPECT_EQ(days(nonsense, "2024/01/01"), 9999);
    EXPECT_TRUE(stringToDate("2024/02/29"));

    const auto last = ConvertTimeStringToUnixTime("2019-12-31 23:59:59");
    ASSERT_TRUE(last);
    // tm_yday counts from 0, so the last of 365 days is 364. Going back through localtime makes
    // this hold in every time zone.
    EXPECT_EQ(std::localtime(&*last)->tm_yday, 364);
    EXPECT_EQ(ConvertTimeStringToUnixTime("2019/12/31T23:59:59.5"), last);
    EXPECT_FALSE(ConvertTimeStringToUnixTime("2019-12-31 23:59:5"));
}

}  // namespace
}  // namespace game
