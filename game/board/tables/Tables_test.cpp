/*
 * Builds config tables byte by byte and reads them back through the loaders of ranks and rooms.
 * Table writes the header, then each test appends its rows field by field, in the order in which
 * the row's read() takes them. Damaged tables must give an error and leave no rows behind.
 */
#include <gtest/gtest.h>

#include "game/board/tables/MilitaryRankCfg.h"
#include "game/board/tables/PVPMatchCfg.h"

namespace game {
namespace {

struct Table {
    explicit Table(std::int32_t rowSize, std::int32_t rows) {
        for (std::int32_t field : {0, 7, rowSize, rows}) number(field);
        // Fills up with zeros after the 16 bytes of the four numbers; two more numbers bring the
        // header to 140 bytes, and the rows follow.
        bytes.resize(132);
        number(140).number(0);
    }
    Table& number(std::int32_t value) {
        // The bytes go in as they lie in memory, in the machine's own order.
        auto* at = reinterpret_cast<const std::uint8_t*>(&value);
        bytes.insert(bytes.end(), at, at + 4);
        return *this;
    }
    Table& text(const std::string& text, std::size_t width = 256) {
        bytes.insert(bytes.end(), text.begin(), text.end());
        // The field ends up exactly width bytes long: a shorter text is padded with zeros, a
        // longer one is cut.
        bytes.resize(bytes.size() + width - text.size());
        return *this;
    }
    std::vector<std::uint8_t> bytes;
};

TEST(MilitaryRankCfgTest, KeepsTheFirstOfARankAndNothingOfATableWithShorterRows) {
    // A row takes 4 + 256 + 4 = 264 bytes.
    Table table(264, 3);
    table.number(1).text("列兵").number(0);
    // The same id again: the row is dropped, so two of the three remain.
    table.number(1).text("again").number(5);
    table.number(2).text(std::string(256, 'x')).number(100);  // without a zero at its end

    MilitaryRankCfgLoader ranks;
    EXPECT_EQ(ranks.ReadDataFromBinBuffer(table.bytes), 0);
    EXPECT_EQ(ranks.rows().size(), 2);
    EXPECT_EQ(ranks.find(1)->name, "列兵");
    EXPECT_EQ(ranks.find(2)->name.size(), 256);
    EXPECT_EQ(ranks.find(2)->score, 100);

    // The header promises 262 bytes a row, two fewer than the fields need.
    Table shorter(262, 2);
    shorter.number(1).text("列兵").number(0).number(2).text("short");
    EXPECT_EQ(ranks.ReadDataFromBinBuffer(shorter.bytes), BinReader::CutOff);
    EXPECT_TRUE(ranks.rows().empty());
    EXPECT_EQ(ranks.ReadDataFromBinBuffer({}), BinReader::NoTable);
    EXPECT_TRUE(ranks.rows().empty());
}

TEST(MilitaryRankCfgTest, FindsTheRankOfAScore) {
    auto rankOf = [](std::int32_t score, std::vector<std::int32_t> limits) {
        Table table(264, std::int32_t(limits.size()));
        // Ids count from 1, which leaves 0 free to mean that no rank was found.
        for (std::int32_t id = 1; std::int32_t limit : limits) table.number(id++).text("").number(limit);
        MilitaryRankCfgLoader ranks;
        ranks.ReadDataFromBinBuffer(table.bytes);
        auto* rank = ranks.forScore(score);
        return rank ? rank->id : 0;
    };
    EXPECT_EQ(rankOf(99, {0, 100, 300}), 1);
    EXPECT_EQ(rankOf(100, {0, 100, 300}), 2);
    EXPECT_EQ(rankOf(5000, {0, 100, 300}), 3);
    EXPECT_EQ(rankOf(-20, {0, 100, 300}), 1);
    // Even the first rank asks for 50, yet 10 still gets it.
    EXPECT_EQ(rankOf(10, {50, 100}), 1);
    EXPECT_EQ(rankOf(10, {}), 0);
}

TEST(PVPMatchCfgTest, ReadsARoom) {
    // Fourteen fields of 4 bytes and a name of 256 make 312.
    Table table(312, 1);
    table.number(11).number(5).text("新手场").number(2).number(800).number(1);
    // The bits of the float feeRate, about 0.1, hence the fee of 80 from 800 coins below.
    table.number(0x3DCCCCCD)
        .number(0)
        .number(1)
        .number(3)
        .number(4)
        .number(500)
        .number(9000)
        .number(0)
        .number(0);
    PVPMatchCfgLoader rooms;
    ASSERT_EQ(rooms.ReadDataFromBinBuffer(table.bytes), 0);
    const TPVPMatchCfg* room = rooms.find(11);
    ASSERT_TRUE(room);
    EXPECT_EQ(room->sceneName, "新手场");
    EXPECT_FLOAT_EQ(room->feeRate * float(room->baseCoins), 80);
    EXPECT_EQ(room->unlockLevel, 3);
    EXPECT_EQ(room->roomIndex, 4);
    EXPECT_EQ(room->minCoins, 500);

    // One byte short, and the room read before must be gone too.
    table.bytes.pop_back();
    EXPECT_EQ(rooms.ReadDataFromBinBuffer(table.bytes), BinReader::WrongLength);
    EXPECT_TRUE(rooms.rows().empty());
}

}  // namespace
}  // namespace game
