/*
 * Checks that a flood from one place is cut to ten lines while other places are still heard, and
 * that the number silenced is told later.
 */
#include "hall/log/Log.h"

#include <gtest/gtest.h>

#include "clocks/TestClock.h"
#include "hall/log/Complaints.h"

namespace hall {
namespace {

using namespace std::chrono_literals;

TEST(Log, AFloodOfComplaintsLeavesRoomForTheOthers) {
    int complaints = 0, others = 0;
    setLogSink([&](const LogEntry& entry) { ++(entry.text == "no frame" ? complaints : others); });
    for (int i = 0; i < 100'000; ++i) log(LogLevel::Warning, "NET", "no frame");
    for (int i = 0; i < 100; ++i) log(LogLevel::Info, "NET", "connected");
    log(LogLevel::Error, "NET", "lost");
    // The sink refers to locals of this test, so it must go before they do.
    setLogSink({});
    EXPECT_EQ(complaints, 10);
    EXPECT_EQ(others, 101);
}

TEST(Log, ASilencedPlaceTellsLaterHowOftenItComplained) {
    clocks::TestClock clock;
    Complaints complaints;
    const auto here = std::source_location::current();
    for (int i = 0; i < 25; ++i) complaints.take(here);
    clock += 9s;
    EXPECT_EQ(complaints.take(here), std::nullopt);
    clock += 1s;
    // Of 25 calls 10 got through and 15 did not; the one after 9 s makes 16.
    EXPECT_EQ(complaints.take(here), 16);
    EXPECT_EQ(complaints.take(here), 0);
}

}  // namespace
}  // namespace hall
