#include "hall/platform/time/ZKGDateTime.h"

#include <gtest/gtest.h>

#include "clocks/TestClock.h"
#include "clocks/TestZone.h"

namespace ZKGPlatform {
namespace {

struct DateTime : testing::Test {
    const clocks::TestZone china{"CST-8"};
};

TEST_F(DateTime, stampsAreUtcAndConversionsAreLocal) {
    EXPECT_EQ(ZKGDateTime::fromSecsSinceEpoch(0).toString(), "1970-01-01 08:00:00.000");
    clocks::TestClock clock(1'709'629'625'042);
    EXPECT_EQ(ZKGDateTime::currentDateTime().toString(), "2024-03-05 09:07:05.042");
    EXPECT_EQ(ZKGDateTime::currentSecsSinceEpoch(), 1709629625);
    const auto local = ZKGDateTime::fromMSecsSinceEpoch(1709629625042);
    EXPECT_EQ(local.toString(), "2024-03-05 17:07:05.042");
    EXPECT_EQ(local.toMSecsSinceEpoch(), 1709629625042);
    EXPECT_EQ(ZKGDateTime::fromSecsSinceEpoch(INT64_MAX).dateToString(), "9999-12-31") << "for ever";
}

TEST_F(DateTime, backAndForthInSummerTime) {
    const clocks::TestZone europe("CET-1CEST,M3.5.0,M10.5.0/3");
    const std::int64_t july = 1720000000123;
    EXPECT_EQ(ZKGDateTime::fromMSecsSinceEpoch(july).toMSecsSinceEpoch(), july);
}

TEST_F(DateTime, textForms) {
    const ZKGDateTime time{2024, 3, 5, 9, 7, 5, 42};
    EXPECT_EQ(time.dateToString(), "2024-03-05");
    EXPECT_EQ(time.dateToString(EDateFormat::MonthToDay), "03-05");
    EXPECT_EQ(time.dateToString(EDateFormat::YearToMonth), "2024-03");
    EXPECT_EQ(time.timeToString(), "09:07:05.042");
    EXPECT_EQ(time.timeToString(ETimeFormat::HourToSecond), "09:07:05");
    EXPECT_EQ(time.timeToString(ETimeFormat::HourToMinute), "09:07");
}

}  // namespace
}  // namespace ZKGPlatform
