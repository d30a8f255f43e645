#include "messages/runtime/Counted.h"

#include <gtest/gtest.h>

namespace {

TEST(Counted, CutsTextsBetweenCharacters) {
    std::int8_t field[5] = {};
    std::int16_t count = 0;
    setText(field, count, "ab");
    EXPECT_EQ(textOf(field, count), "ab");
    setText(field, count, "\u4E2D\u6587");
    EXPECT_EQ(textOf(field, count), "\u4E2D");
    setText(field, count, "abcdef", 3);
    EXPECT_EQ(count, 3);
}

TEST(Counted, ReadsNoFurtherThanTheFieldAndTheFirstNul) {
    const std::uint8_t full[3] = {'a', 'b', 'c'}, ended[3] = {'a', 0, 'c'};
    EXPECT_EQ(textOf(full, 99), "abc");
    EXPECT_EQ(textOf(full, std::int8_t{-1}), "");
    EXPECT_EQ(textOf(ended, 3), "a");
    EXPECT_EQ(bytesOf(ended, 3).size, 3u);
}

}  // namespace
