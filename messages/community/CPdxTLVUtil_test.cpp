/*
 * Checks the tag list against byte blocks written by hand: which lists decoding takes, what
 * lookups find in them, and what bytes encoding leaves. Received keeps the bytes alive next to the
 * list that points into them.
 */
#include "messages/community/CPdxTLVUtil.h"

#include <gmock/gmock.h>

namespace {

using Block = std::vector<std::uint8_t>;

// A copy on the heap of exactly the list's size, so that the sanitizer sees any byte read behind it.
struct Received {
    std::unique_ptr<std::uint8_t[]> bytes;
    CPdxTLVUtil list;
    int result;

    explicit Received(const Block& block) : bytes(new std::uint8_t[block.size()]) {
        std::copy(block.begin(), block.end(), bytes.get());
        result = list.initTLVDecodeBuffer(gemlo_pdx::BytesView(bytes.get(), block.size()));
    }
};

TEST(CPdxTLVUtil, TakesOnlyListsThatHoldTogether) {
    struct {
        const char* what;
        Block block;
        int result;
    } cases[] = {
        {"nothing", {}, -1},
        {"one entry without a value", {0, 1, 0, 5, 0, 0}, -2},
        {"one entry of one byte", {0, 1, 0, 5, 0, 1, 9}, 0},
        {"no entries", {0, 0, 0, 5, 0, 1, 9}, -3},
        {"a negative count", {0x80, 0, 0, 5, 0, 1, 9}, -3},
        {"an entry past the end", {0, 1, 0, 5, 0, 2, 9}, -4},
        {"a second entry past the end", {0, 2, 0, 5, 0, 1, 9, 0, 6, 0, 2, 7}, -4},
        {"three entries counted, one there", {0, 3, 0, 5, 0, 1, 9}, 0},
        {"a second entry of which only the header came", {0, 2, 0, 5, 0, 1, 9, 0, 6, 0xFF, 0xFF}, 0},
    };
    // After a refused list the object is still empty, so tag 5 is missing and the value keeps its
    // 1. Tag 6 is never found, not even in the last case: decoding stops at the 4 bytes left, and
    // the lookup then rejects the length ffff.
    for (const auto& test : cases) {
        Received received(test.block);
        EXPECT_EQ(received.result, test.result) << test.what;
        EXPECT_FALSE(received.list.FetchTlvData(6)) << test.what;
        std::int8_t value = 1;
        EXPECT_EQ(received.list.Fetch(5, value), test.result == 0 ? 0 : -1) << test.what;
        EXPECT_EQ(value, test.result == 0 ? 9 : 1) << test.what;
    }
    CPdxTLVUtil list;
    EXPECT_EQ(list.initTLVDecodeBuffer(gemlo_pdx::BytesView(nullptr, 7)), -1);
}

TEST(CPdxTLVUtil, FindsTheFirstEntryOfATag) {
    // Tag 1 stands here twice, first with two bytes and then with one. The list ends in the bare
    // header of tag 3, an empty value that a lookup still finds.
    Received received({0, 4, 0, 1, 0, 2, 0xFF, 0xFE, 0, 1, 0, 1, 7, 0, 2, 0, 4, 0, 1, 0, 2, 0, 3, 0, 0});
    ASSERT_EQ(received.result, 0);
    std::int16_t two = 0;
    std::int32_t four = 0;
    EXPECT_EQ(received.list.Fetch(1, two), 0);
    EXPECT_EQ(two, -2);
    EXPECT_EQ(received.list.Fetch(2, four), 0);
    EXPECT_EQ(four, 0x10002);
    // The first entry of tag 1 has two bytes, so four don't match. The failure leaves 0x10002 in
    // place.
    EXPECT_EQ(received.list.Fetch(1, four), -2);
    EXPECT_EQ(received.list.Fetch(9, four), -1);
    EXPECT_EQ(four, 0x10002);
    EXPECT_EQ(received.list.FetchTlvData(3)->size(), 0u);
    std::uint8_t small[3];
    EXPECT_EQ(received.list.Fetch(2, small), -2);
}

TEST(CPdxTLVUtil, WritesWhatItReads) {
    // 18 bytes fit exactly: 2 for the count, then entries of 5, 6 and 5 bytes.
    std::uint8_t room[18];
    CPdxTLVUtil list;
    EXPECT_EQ(list.initTLVEncodeBuffer(gemlo_pdx::WritableBytes(nullptr, 18)), -1);
    EXPECT_EQ(list.initTLVEncodeBuffer(gemlo_pdx::WritableBytes(room, 5)), -1);
    EXPECT_EQ(list.Push(1, std::int8_t{7}), -1);
    ASSERT_EQ(list.initTLVEncodeBuffer(room), 0);
    EXPECT_EQ(list.Push(1, std::int8_t{7}), 0);
    EXPECT_EQ(list.Push(1, std::int8_t{8}), -2);
    EXPECT_EQ(list.Push(2, gemlo_pdx::BytesView(room, static_cast<std::size_t>(-1))), -1);
    EXPECT_EQ(list.Push(2, gemlo_pdx::BytesView(nullptr, 1)), -1);
    EXPECT_EQ(list.Push(0x102, std::int16_t{-2}), 0);
    // 13 bytes are used and 5 are left, but an int16 needs 4 + 2.
    EXPECT_EQ(list.Push(3, std::int16_t{1}), -1);
    EXPECT_EQ(list.Push(3, std::string_view("x")), 0);
    // The room is checked before the tag, so a full list answers -1 although tag 1 is taken.
    EXPECT_EQ(list.Push(1, std::int8_t{8}), -1);
    EXPECT_EQ(list.GetTlvCount(), 3);
    EXPECT_EQ(list.GetBuffLen(), 18u);
    EXPECT_THAT(room, testing::ElementsAre(0, 3, 0, 1, 0, 1, 7, 1, 2, 0, 2, 0xFF, 0xFE, 0, 3, 0, 1, 'x'));
}

}  // namespace
