/*
 * Compares whole results of FillPlaceholders for placeholders that are filled, dropped or left as
 * they stand.
 */
#include "hall/platform/text/Placeholders.h"

#include <gtest/gtest.h>

namespace ZKGPlatform {
namespace {

TEST(Placeholders, Filled) {
    EXPECT_EQ(FillPlaceholders("Win $@1d$ of $@2d$", {3, 5}), "Win 3 of 5");
    EXPECT_EQ(FillPlaceholders("$@1s$ vs $@1S$", {"A"}), "A vs A");
    EXPECT_EQ(FillPlaceholders("$@1d03$|$@2s-4$|$@2s4$|$@3f.2$|$@3lf$", {7, "ab", 2.5}),
              "007|ab  |  ab|2.50|2.500000");
    // The char 'x' is stored as the int 120, and the letter c makes it a character again.
    EXPECT_EQ(FillPlaceholders("$@1u$ $@1d$ $@2c$", {4294967295u, 'x'}), "4294967295 -1 x");
    EXPECT_EQ(FillPlaceholders("a$@1d#$b", {7}), "ab");
    // Three bytes hold one and a half of these two-byte characters, so one is kept.
    EXPECT_EQ(FillPlaceholders("$@1s.3$", {"\xD6\xD0\xCE\xC4"}), "\xD6\xD0");
}

TEST(Placeholders, ValuesAreNeverReadAsPlaceholders) {
    EXPECT_EQ(FillPlaceholders("$@1s$ and $@2s$", {"$@2s$", "%s%n"}), "$@2s$ and %s%n");
}

TEST(Placeholders, WhateverIsNoneStays) {
    // With one value, numbers 2 and 3 lie beyond it, 9999 has too many digits for a width, and
    // 99999999999 does not fit an unsigned.
    for (const char* text : {"$@2d$", "$@1d*$", "$@1dn$", "$@1d9999$", "$@1x$", "$@1d", "$@", "$@0d$",
                             "100%n $", "$@99999999999d$", "$@3d$"}) {
        EXPECT_EQ(FillPlaceholders(text, {7}), text);
    }
    EXPECT_EQ(FillPlaceholders("$@1d$ $@2d$", {7}), "7 $@2d$");
}

TEST(Placeholders, TheValuesTypeDecidesWhatIsRead) {
    EXPECT_EQ(FillPlaceholders("$@1s$ $@2d$ $@3d$", {7, "text", 0.5}), "7 text 0.500000");
}

}  // namespace
}  // namespace ZKGPlatform
