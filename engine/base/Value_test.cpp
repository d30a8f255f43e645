/*
 * Holds values of several kinds against a table of what each reader should give, then looks up and
 * creates nested dictionary entries.
 */
#include "engine/base/Value.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Value, ReadsAsAnyKindAndMissingAsNothing) {
    struct {
        Value value;
        std::int64_t integer;
        double real;
        bool truth;
        std::string text;
    } const cases[] = {
        {{}, 0, 0, false, ""},
        {12, 12, 12, true, "12"},
        {2.5, 2, 2.5, true, "2.5"},
        {1e300, 9'200'000'000'000'000'000, 1e300, true, "1e+300"},
        {true, 1, 1, true, "true"},
        {"42", 42, 42, true, "42"},
        {"false", 0, 0, false, "false"},
        {"", 0, 0, false, ""},
        {Value::Array{1, 2}, 0, 0, false, ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.text);
        // 1e300 is far beyond 64 bits and reads as the limit 9.2e18, which a double holds exactly.
        EXPECT_EQ(c.value.integer(), c.integer);
        EXPECT_EQ(c.value.real(), c.real);
        EXPECT_EQ(c.value.truth(), c.truth);
        EXPECT_EQ(c.value.text(), c.text);
    }
}

TEST(Value, Dictionaries) {
    Value order{{"id", 12}, {"name", "coins"}};
    EXPECT_EQ(order["id"].integer(), 12);
    // Neither lookup adds an entry; the second searches the empty value that the first returned.
    EXPECT_TRUE(order["price"]["currency"].empty());
    // The outer `at` adds an empty entry, which the inner one turns into a dictionary.
    order.at("price").at("currency") = "diamonds";
    EXPECT_EQ(order["price"]["currency"].text(), "diamonds");
    EXPECT_EQ(Value(3).dictionary().size(), 0u);
}

}  // namespace
}  // namespace engine
