/*
 * Checks the parser with a whole date, a table of conversions, a round trip through the system's
 * strftime, and texts that must be refused. The first two tests compare the returned pointer as
 * text, which shows both that the parse succeeded and where it stopped.
 */
#include "messages/runtime/Strptime.h"

#include <gtest/gtest.h>

namespace {

TEST(Strptime, ReadsTheDateOfAnHttpResponse) {
    std::tm parts{};
    // The format names no day of the year, so this value must survive the call.
    parts.tm_yday = 77;
    const char* rest = gemlo_pdx::strptime("Tue, 5 Mar 2024 10:20:30 UTC", "%a, %e %b %Y %H:%M:%S", parts);
    ASSERT_STREQ(rest, " UTC");
    EXPECT_EQ(parts.tm_wday, 2);
    EXPECT_EQ(parts.tm_mday, 5);
    EXPECT_EQ(parts.tm_mon, 2);
    EXPECT_EQ(parts.tm_year, 124);
    EXPECT_EQ(parts.tm_hour * 10000 + parts.tm_min * 100 + parts.tm_sec, 102030);
    EXPECT_EQ(parts.tm_yday, 77);
}

TEST(Strptime, KnowsEveryConversion) {
    struct Case {
        const char *text, *format;
        int std::tm::*part;
        int expected;
    };
    // Years count from 1900: century 20 alone gives 2000 - 1900 = 100, and %y takes 69 as 2069 but
    // 70 as 1970. The last row reads 100 seconds, beyond a clock's range, and has a lone % at the
    // format's end match itself.
    for (const Case& expected : std::initializer_list<Case>{
             {"20240305", "%Y", &std::tm::tm_year, 20240305 - 1900},
             {"69", "%y", &std::tm::tm_year, 169},
             {"70", "%y", &std::tm::tm_year, 70},
             {"20", "%C", &std::tm::tm_year, 100},
             {"12 am", "%I %p", &std::tm::tm_hour, 0},
             {"12 pm", "%I %p", &std::tm::tm_hour, 12},
             {"3 PM", "%I %p", &std::tm::tm_hour, 15},
             {"1", "%u", &std::tm::tm_wday, 1},
             {"7", "%u", &std::tm::tm_wday, 0},
             {"saturday", "%A", &std::tm::tm_wday, 6},
             {"366", "%Oj", &std::tm::tm_yday, 365},
             {"02/29/24", "%D", &std::tm::tm_mon, 1},
             {"Fri Dec 31 23:59:58 2021", "%c", &std::tm::tm_sec, 58},
             {"100%", "%S%", &std::tm::tm_sec, 100},
         }) {
        std::tm parts{};
        const char* rest = gemlo_pdx::strptime(expected.text, expected.format, parts);
        ASSERT_STREQ(rest, "") << expected.text;
        EXPECT_EQ(parts.*expected.part, expected.expected) << expected.text;
    }
}

TEST(Strptime, FindsTheDayOfAWeekThatTheSystemHasWritten) {
    const std::time_t day = 24 * 3600, year2000 = 946684800;
    // 7320 days reach from 1 January 2000 to 15 January 2020, with leap years and years that begin
    // on each weekday.
    for (std::time_t at = year2000; at < year2000 + 20 * 366 * day; at += day) {
        std::tm parts{};
        gmtime_r(&at, &parts);
        for (const char* format : {"%Y %w %U", "%Y %w %W", "%G %w %V"}) {
            char text[32];
            std::strftime(text, sizeof text, format, &parts);
            // %G is the year that owns the week: 1 January 2005 lies in week 53 of 2004. Such days
            // are skipped, as tm_yday counts from another year.
            if (std::atoi(text) != parts.tm_year + 1900) continue;  // a week of the next year, or the last

            std::tm read{};
            ASSERT_TRUE(gemlo_pdx::strptime(text, format[1] == 'G' ? "%Y %w %V" : format, read));
            ASSERT_EQ(read.tm_yday, parts.tm_yday) << format << ": " << text;
        }
    }
    std::tm parts{};
    // The Sunday of week 0 would fall in 2023, so the result is held at day 0 and the weekday
    // moves from 0 to 1.
    EXPECT_TRUE(gemlo_pdx::strptime("2024 0 00", "%Y %w %U", parts));  // before the first day, a Monday
    EXPECT_EQ(parts.tm_wday, 1);
    EXPECT_EQ(parts.tm_yday, 0);
}

TEST(Strptime, GivesNothingForWhatDoesNotMatch) {
    std::tm parts{};
    EXPECT_FALSE(gemlo_pdx::strptime("Tue 5", "%a, %e", parts));
    EXPECT_FALSE(gemlo_pdx::strptime("Dim", "%a", parts));
    EXPECT_FALSE(gemlo_pdx::strptime("x", "%H", parts));
    EXPECT_FALSE(gemlo_pdx::strptime("12-30", "%R", parts));
    EXPECT_FALSE(gemlo_pdx::strptime("", "%q", parts));
}

}  // namespace
