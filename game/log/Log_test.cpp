/*
 * Counts log entries by the line they name: of a hundred warnings from one place ten reach the
 * sink, while other places lose none.
 */
#include "game/log/Log.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using Where = std::source_location;

void complain(Where where = Where::current()) {
    warn("a helper's complaint", where);
}

TEST(GameLogTest, ALineNamesThePlaceOfTheCallAndAFloodFromThereSilencesNoOther) {
    std::map<std::uint_least32_t, int> lines;
    hall::setLogSink([&](const hall::LogEntry& entry) { ++lines[entry.where.line()]; });
    // The loop must stay directly below, since the expected lines are counted from it.
    const auto first = Where::current().line() + 1;
    for (int i = 0; i < 100; ++i) warn("a flood");
    note("an event");
    fault("a loss");
    complain();
    complain();
    hall::setLogSink({});
    EXPECT_EQ(lines, (std::map<std::uint_least32_t, int>{
                         {first, 10}, {first + 1, 1}, {first + 2, 1}, {first + 3, 1}, {first + 4, 1}}));
}

}  // namespace
}  // namespace game
