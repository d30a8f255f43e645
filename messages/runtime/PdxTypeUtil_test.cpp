#include "messages/runtime/PdxTypeUtil.h"

#include <gtest/gtest.h>

#include "messages/runtime/PdxBufUtil.h"
#include "messages/runtime/PdxError.h"

namespace {

using gemlo_pdx::PdxBufUtil;
using gemlo_pdx::PdxDate;
using gemlo_pdx::PdxDateTime;
using gemlo_pdx::PdxError;
using gemlo_pdx::PdxTime;
using gemlo_pdx::PdxTypeUtil;

TEST(PdxTypeUtil, KnowsTheCalendar) {
    for (PdxDate date : {PdxDate{2024, 2, 29}, {2000, 2, 29}, {2024, 12, 31}, {2024, 0, 0}})
        EXPECT_TRUE(date.isValid()) << date.year << '-' << int(date.month);
    for (PdxDate date :
         {PdxDate{2023, 2, 29}, {1900, 2, 29}, {2024, 4, 31}, {10000, 1, 1}, {2024, 13, 1}, {2024, 1, 32}})
        EXPECT_FALSE(date.isValid()) << date.year << '-' << int(date.month);
    EXPECT_LT((PdxDate{2023, 12, 31}), (PdxDate{2024, 1, 2}));
    EXPECT_LT((PdxTime{-1, 59, 59}), (PdxTime{0, 0, 0}));
}

TEST(PdxTypeUtil, ReadsTextsAndSaysWhatIsWrong) {
    PdxTime time;
    PdxDate date;
    PdxDateTime dateTime;
    EXPECT_EQ(PdxTypeUtil::str2PdxTime(time, "12:34:56"), 0);
    EXPECT_EQ(PdxTypeUtil::str2PdxTime(time, "12:34:60"), PdxError::kInvalidTime);
    EXPECT_EQ(time, (PdxTime{12, 34, 56}));
    EXPECT_EQ(PdxTypeUtil::str2PdxDate(date, "2024-02-29"), 0);
    EXPECT_EQ(PdxTypeUtil::str2PdxDate(date, "2024-02-30"), PdxError::kInvalidDate);
    EXPECT_EQ(date, (PdxDate{2024, 2, 29}));
    EXPECT_EQ(PdxTypeUtil::str2PdxDateTime(dateTime, "2024-02-29"), PdxError::kInvalidDateTime);
    EXPECT_EQ(dateTime, PdxDateTime());
}

TEST(PdxTypeUtil, ConvertsThereAndBack) {
    PdxDateTime noon, back;
    std::time_t seconds = 0;
    ASSERT_EQ(PdxTypeUtil::str2PdxDateTime(noon, "2024-03-05 12:00:00"), 0);
    ASSERT_EQ(PdxTypeUtil::pdxDateTime2UTC(seconds, noon), 0);
    EXPECT_EQ(PdxTypeUtil::UTC2PdxDateTime(back, seconds), 0);
    EXPECT_EQ(back, noon);

    EXPECT_EQ(PdxTypeUtil::pdxDateTime2UTC(seconds, {{2024, 2, 30}, {}}), PdxError::kInvalidDateTime);
    const std::time_t year = 31556952;
    EXPECT_EQ(PdxTypeUtil::UTC2PdxDateTime(back, 65536 * year), PdxError::kInvalidDateTime);
    EXPECT_EQ(PdxTypeUtil::UTC2PdxDateTime(back, 1L << 62), PdxError::kLocalTimeFailed);
}

TEST(PdxBufUtil, ALineForEachKindOfValue) {
    char text[512];
    gemlo_pdx::PdxWriteBuf out{gemlo_pdx::WritableBytes(text)};
    PdxBufUtil::printPdxIP(out, 1, '\n', "[ip]", 0x0100007F);
    PdxBufUtil::printPdxDateTime(out, 0, '\n', "[at]", 2, {{2024, 3, 5}, {7, 8, 9}});
    PdxBufUtil::printWString(out, 0, '\n', "[name]", u"Ab");
    PdxBufUtil::printString(out, 0, '\n', "[nick]", 0, "%s");
    EXPECT_STREQ(text,
                 "    [ip]: 127.0.0.1\n[at][2]: 2024-03-05 07:08:09\n[name]:  0x0041 0x0062 0x0000\n"
                 "[nick][0]: %s\n");

    gemlo_pdx::PdxWriteBuf small(5);
    EXPECT_EQ(PdxBufUtil::printMultiStr(small, "ab", 3), PdxError::kNoRoom);
    EXPECT_EQ(small.used, 4u);
    EXPECT_EQ(PdxBufUtil::printMultiStr(small, nullptr, 0), PdxError::kNullText);
}

}  // namespace
