/*
 * Checks that reading takes the longest number at the front, "-2.5e1" for example, and otherwise
 * falls back on the default.
 */
#include "engine/base/Number.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Number, ReadsWhatStandsAtTheFrontOfAText) {
    EXPECT_EQ(numberOf<int>(" +12 px"), 12);
    EXPECT_EQ(numberOf<float>("-2.5e1%"), -25);
    EXPECT_EQ(numberOf<int>("wide"), 0);
    EXPECT_EQ(numberOf("", 24), 24);
    EXPECT_EQ(numberOf<std::uint8_t>("300", 255), 255) << "too large for its kind";
}

}  // namespace
}  // namespace engine
