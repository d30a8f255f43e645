#include "messages/runtime/PdxTypeUtil.h"

#include <gtest/gtest.h>

namespace {

using gemlo_pdx::PdxDate;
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

TEST(PdxTypeUtil, ReadsTexts) {
    EXPECT_EQ(PdxTypeUtil::str2PdxTime("12:34:56"), (PdxTime{12, 34, 56}));
    EXPECT_EQ(PdxTypeUtil::str2PdxTime("12:34:60"), std::nullopt);
    EXPECT_EQ(PdxTypeUtil::str2PdxDate("2024-02-29"), (PdxDate{2024, 2, 29}));
    EXPECT_EQ(PdxTypeUtil::str2PdxDate("2024-02-30"), std::nullopt);
    EXPECT_EQ(PdxTypeUtil::str2PdxDateTime("2024-02-29"), std::nullopt);
}

TEST(PdxTypeUtil, ConvertsThereAndBack) {
    auto noon = PdxTypeUtil::str2PdxDateTime("2024-03-05 12:00:00");
    ASSERT_TRUE(noon);
    auto seconds = PdxTypeUtil::pdxDateTime2UTC(*noon);
    ASSERT_TRUE(seconds);
    EXPECT_EQ(PdxTypeUtil::UTC2PdxDateTime(*seconds), noon);
    EXPECT_EQ(PdxTypeUtil::pdxDateTime2UTC({{2024, 2, 30}, {}}), std::nullopt);
    EXPECT_EQ(PdxTypeUtil::pdxIp2Str(0x0100007F), "127.0.0.1");
}

}  // namespace
