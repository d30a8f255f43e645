#include "hall/web/ChunkSize.h"

#include <gtest/gtest.h>

namespace {

TEST(ChunkSize, isReadFromHexadecimalDigitsAlone) {
    const struct {
        std::string line;
        std::optional<std::uint32_t> size;
    } cases[] = {
        {"1f", 31},
        {"1F", 31},
        {"01F", 31},
        {"0", 0},
        {"5;name=value", 5},
        {"7FFFFFFF", 0x7FFFFFFF},
        {"80000000", {}},
        {"123456789", {}},
        {"-5", {}},
        {"0x5", {}},
        {"5 6", {}},
        {"5g", {}},
        {"", {}},
        {";a", {}},
        {std::string(98, '0') + "5", 5},
        {std::string(99, '0') + "5", {}},
    };
    for (const auto& [line, size] : cases) EXPECT_EQ(StringToHex(line), size) << line;
}

}  // namespace
