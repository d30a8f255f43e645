#include "hall/log/Log.h"

#include <gtest/gtest.h>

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
    setLogSink({});
    EXPECT_EQ(complaints, 10);
    EXPECT_EQ(others, 101);
}

TEST(Log, ASilencedPlaceTellsLaterHowOftenItComplained) {
    Complaints complaints;
    const auto here = std::source_location::current();
    Complaints::Time now{1h};
    for (int i = 0; i < 25; ++i) complaints.take(here, now);
    EXPECT_EQ(complaints.take(here, now + 9s), std::nullopt);
    EXPECT_EQ(complaints.take(here, now + 10s), 16);
    EXPECT_EQ(complaints.take(here, now + 11s), 0);
}

}  // namespace
}  // namespace hall
