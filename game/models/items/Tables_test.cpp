// The tables of goods, from bytes that are written here column by column, and from some that nobody should have written.
#include <gtest/gtest.h>

#include "game/models/items/ItemInfoCfg.h"
#include "game/models/items/LotteryCfg.h"
#include "game/models/items/MarketCfg.h"
#include "game/models/items/RechargeCfg.h"
#include "game/models/rewards/PackageRewardCfg.h"

namespace game {
namespace {

// Puts a row together as the loaders read it: integers as raw bytes in the host's order, texts at
// a fixed width, nothing between the columns. Both adders return the row itself, so the calls
// chain in column order.
struct Row {
    Row& number(std::int32_t value) {
        bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
        return *this;
    }
    Row& text(std::string value, std::size_t width) {
        // A shorter text is filled up with zero bytes and a longer one cut. One of exactly this
        // width has no terminator.
        value.resize(width);
        bytes += value;
        return *this;
    }
    std::string bytes;
};

// Four numbers, 116 bytes and two numbers make a head of 140 bytes, the value that also stands in
// it. Row size and row count are written as given, not counted from the data, so a test can let
// them disagree.
std::string table(std::int32_t rowSize, std::int32_t rows, const std::string& data,
                  std::int32_t version = 7) {
    Row head;
    head.number(0).number(version).number(rowSize).number(rows).text("", 116).number(140).number(0);
    return head.bytes + data;
}

template <class Loader>
int load(Loader& loader, const std::string& bytes) {
    // On the heap and not longer than it is, so that a sanitiser sees whoever reads behind it.
    const std::vector<std::uint8_t> exact(bytes.begin(), bytes.end());
    return loader.ReadDataFromBinBuffer(exact);
}

// Ten numbers, five texts and five numbers: 40 + 448 + 20 = 508 bytes, the row size its tables are
// given.
std::string item(std::int32_t id, std::int32_t attributes, const std::string& name) {
    Row row;
    row.number(id)
        .number(11)
        .number(-1)
        .number(-1)
        .number(-1)
        .number(-1)
        .number(10)
        .number(1)
        .number(20)
        .number(2004000003);
    row.text("2019-12-31 23:59:59", 128)
        .text("2020/01/02T00:00:00", 128)
        .text(name, 32)
        .text("a thing", 128)
        .text("3", 32);
    // The count comes before four slots that are written in any case, so a count of 1000 or -3
    // leaves the row's length as it is.
    row.number(attributes).number(1).number(2).number(3).number(4);
    return row.bytes;
}

// Six numbers and nine texts of 1024 make 24 + 9216 = 9240 bytes. The item comes first, but the
// second number is the key.
std::string offer(std::int32_t item, std::int32_t id, const std::string& price) {
    Row row;
    row.number(item).number(id).number(1).text("name", 1024).number(7).text("天", 1024).text("3", 1024);
    row.text("limit", 1024).text("discount", 1024).number(2).number(80).text(price, 1024);
    row.text("d", 1024).text("desc", 1024).text("r", 1024);
    return row.bytes;
}

TEST(GoodsTables, EveryColumnIsWhereItBelongs) {
    ItemInfoCfgLoader items;
    ASSERT_EQ(load(items, table(508, 2, item(5, 2, "first") + item(5, 2, "second"))), 0);
    const TItemInfoCfg& thing = *items.find(5);
    EXPECT_EQ(thing.szName, "first") << "of two equal keys the first counts";
    EXPECT_EQ(thing.iType, ITEM_TYPE_FRAGMENT);
    EXPECT_EQ(thing.iMergeNum, 10);
    EXPECT_EQ(thing.iSellPrice, 20);
    EXPECT_EQ(thing.iSellItemID, kCoinItem);
    EXPECT_EQ(thing.iUnitNo, 3);
    EXPECT_EQ(thing.attributes().size(), 2u);
    EXPECT_EQ(thing.attributes()[1], 2);

    MarketCfgLoader market;
    // Key 20 is there twice and its first row stays, hence item 5 and not 6 below. A price of "x"
    // doesn't make the load fail.
    ASSERT_EQ(load(market, table(9240, 3, offer(5, 20, "300") + offer(5, 10, "x") + offer(6, 20, "9"))), 0);
    EXPECT_EQ(market.rows().size(), 2u) << "an offer has its own number";
    const TMarketCfg& sale = *market.find(20);
    EXPECT_EQ(sale.iItemID, 5);
    EXPECT_EQ(sale.iNum, 7);
    EXPECT_EQ(sale.szUnit, "天");
    EXPECT_EQ(sale.iLabel, MARKET_LABEL_DISCOUNT);
    EXPECT_EQ(sale.szDiscountDate, "discount");
    EXPECT_EQ(sale.iPriceType, PRICE_DIAMONDS);
    EXPECT_EQ(sale.iDiscount, 80);
    EXPECT_EQ(sale.iPrice, 300);
    EXPECT_EQ(sale.szDesc, "desc");

    ExchangeGoldCfgLoader exchange;
    // The amounts stand in the row as text and come out as numbers.
    ASSERT_EQ(load(exchange,
                   table(3076, 1, Row().number(1).text("6000", 1024).text("60", 1024).text("!", 1024).bytes)),
              0);
    EXPECT_EQ(exchange.find(1)->iGoldNum, 6000);
    EXPECT_EQ(exchange.find(1)->iDiamondCost, 60);
    BuyDiamondCfgLoader diamonds;
    ASSERT_EQ(load(diamonds, table(2052, 1, Row().number(1).text("60", 1024).text("6", 1024).bytes)), 0);
    EXPECT_EQ(diamonds.find(1)->szRmbPrice, "6");
    LotteryCfgLoader lottery;
    ASSERT_EQ(load(lottery, table(36, 1, Row().number(1).number(2).number(3).text("", 24).bytes)), 0);
    EXPECT_EQ(lottery.find(1)->iItemID, 3);
    ItemAttributeCfgLoader attributes;
    ASSERT_EQ(load(attributes, table(140, 1, Row().number(1).number(2).number(15).text("积分", 128).bytes)),
              0);
    EXPECT_EQ(attributes.find(1)->iPercent, 15);
}

// All five reward slots and eight closing numbers are written whatever the two counts say: 20 + 5
// * 264 + 36 = 1376 bytes.
std::string package(std::int32_t rewards, std::int32_t more) {
    Row row;
    row.number(17).number(0).number(0).number(3).number(rewards);
    for (int i = 0; i < 5; ++i) row.number(100 + i).number(i).text("reward", 256);
    row.number(more);
    for (int i = 0; i < 8; ++i) row.number(i);
    return row.bytes;
}

TEST(GoodsTables, APackageHoldsWhatItCounts) {
    PackageRewardCfgLoader packages;
    ASSERT_EQ(load(packages, table(1376, 1, package(2, 1))), 0);
    const TPackageRewardCfg& box = *packages.find(17);
    EXPECT_EQ(box.iDay, 3);
    ASSERT_EQ(box.rewards.size(), 2u);
    EXPECT_EQ(box.rewards[1].iItemID, 101);
    // The numbers after the second count run from 0 to 7. The first item ID is 4, so four other
    // columns lie between.
    EXPECT_EQ(box.itemIDs, std::vector<std::int32_t>{4});
    constexpr struct {
        // Five rewards and four item IDs have room, so 6 and 5 are each one too many.
        int rewards, more;
    } kImpossible[] = {{6, 0}, {-1, 0}, {0, 5}, {0, -1}, {INT32_MAX, 0}};
    for (const auto& [rewards, more] : kImpossible) {
        EXPECT_EQ(load(packages, table(1376, 1, package(rewards, more))), BinReader::CutOff);
        // Before the first of these loads the good package was still held, so a failed load has to
        // drop the old rows as well.
        EXPECT_TRUE(packages.rows().empty());
    }
}

TEST(GoodsTables, NothingIsReadThatIsNotThere) {
    // A count of 1000 and a name without a terminator: both have to stop where their columns end,
    // at 4 and at 32.
    const std::string full = item(5, 1000, std::string(32, 'x'));
    ItemInfoCfgLoader items;
    EXPECT_EQ(load(items, table(508, 1, full)), 0);
    EXPECT_EQ(items.find(5)->szName.size(), 32u);
    EXPECT_EQ(items.find(5)->attributes().size(), 4u);
    EXPECT_EQ(load(items, table(508, 1, item(5, -3, ""))), 0);
    EXPECT_EQ(items.find(5)->attributes().size(), 0u);

    EXPECT_EQ(load(items, table(508, 0, "")), BinReader::Fine);
    EXPECT_EQ(load(items, table(508, 1, full, 6)), BinReader::WrongVersion);
    EXPECT_EQ(load(items, table(508, 1, full + "x")), BinReader::WrongLength);
    EXPECT_EQ(load(items, table(508, -1, full)), BinReader::WrongLength);
    // INT32_MAX rows of no bytes come to 0 bytes, which agrees with the empty data. So it is not
    // the length that gives this table away, but the first row that can't be read.
    EXPECT_EQ(load(items, table(0, INT32_MAX, "")), BinReader::CutOff);
    // Here too the length agrees, 507 bytes for one row of 507, but the columns need 508.
    EXPECT_EQ(load(items, table(507, 1, full.substr(1))), BinReader::CutOff);
    EXPECT_TRUE(items.rows().empty());
}

TEST(GoodsTables, AThingIsSoldWhileItsWindowIsOpen) {
    // Years count from 1900 and the zeroed month is January, so this is midnight of 2020-01-01 in
    // local time. The -1 leaves it to mktime whether summer time applies.
    std::tm day{};
    day.tm_year = 120;
    day.tm_mday = 1;
    day.tm_isdst = -1;
    const std::time_t newYear = std::mktime(&day);
    const auto canBeSold = [&](const char* from, const char* until, int sells = 1) {
        return TItemInfoCfg{.iCanSell = sells, .szSellStartTime = from, .szSellEndTime = until}.canBeSold(
            newYear);
    };
    EXPECT_TRUE(canBeSold("2019-12-31 23:59:59", "2020-01-01 00:00:01"));
    // Neither end belongs to the window: at the very second of its start or its end nothing is
    // sold.
    EXPECT_FALSE(canBeSold("2020-01-01 00:00:00", "2020-01-01 00:00:01"));
    EXPECT_FALSE(canBeSold("2019-12-31 23:59:59", "2020-01-01 00:00:00"));
    EXPECT_FALSE(canBeSold("2019-12-31 23:59:59", "2020-01-01 00:00:01", 0));
    // An empty start sets no lower bound, but an empty end means that the thing isn't sold.
    EXPECT_TRUE(canBeSold("", "2020-01-01 00:00:01"));
    EXPECT_FALSE(canBeSold("2019-12-31 23:59:59", ""));
}

}  // namespace
}  // namespace game
