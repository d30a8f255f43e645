// What the players own on these servers: money and things.
//
//     auto& property = server.community.property;
//     property.of(uin).coins = 8800;           // any time
//     property.give(uin, 2007030002, 7);       // a head frame for seven days
//     if (property.take(uin, {Currency::Coins, 300})) ...
#pragma once

#include <ctime>
#include <map>
#include <span>
#include <vector>

#include "localserver/database/Kept.h"
#include "localserver/property/Tables.h"

namespace DBAssistSvr {
struct TItem;
}

namespace localserver {

enum class Currency { Coins = 1, Diamonds = 2, Coupons = 3 };
struct Price {
    Currency currency;
    std::int64_t amount;
};

struct Thing {
    std::int32_t item = 0;
    std::int32_t count = 0;
    std::time_t until = 0;  // 0: for ever
    bool inUse = false;     // worn, or counting
    KEPT(item, count, until, inUse)
};

struct Estate {
    std::int64_t coins = 12800;
    std::int32_t diamonds = 680;
    std::int32_t coupons = 260;
    std::vector<Thing> bag = {{2007030001, 1}, {2007000011, 2}, {2007000012, 1},
                              {2009010001, 8}, {2010010001, 3}, {2010010002, 1}};
    KEPT(coins, diamonds, coupons, bag)
};

class Property {
public:
    explicit Property(Database& database);

    Estate& of(std::uint32_t uin) { return estates_[uin]; }
    const std::vector<Thing>& bagOf(std::uint32_t uin);  // without what has expired

    // Money into the purse, a chest as what is in it, and of what lasts some days so many more of them.
    void give(std::uint32_t uin, std::int32_t item, std::int32_t count);
    static constexpr std::int32_t kForever = 2147483647;
    bool take(std::uint32_t uin, Price price);                            // false: he hasn't so much
    bool take(std::uint32_t uin, std::int32_t item, std::int32_t count);  // or so many

    Thing* find(std::uint32_t uin, std::int32_t item);  // null: he hasn't any
    bool hasForever(std::uint32_t uin, std::int32_t item);
    std::optional<std::int32_t> playScoreCard(std::uint32_t uin);  // the one in use, good for one game less
    std::int32_t frameOf(std::uint32_t uin);                       // that he wears; 0: none
    int daysLeft(std::uint32_t uin, std::int32_t item);            // rounded up; 0: he hasn't any

    // What is known of an item; null: there is none.
    const Row* item(std::int32_t id) const;
    enum ItemColumn { KindColumn = 1, MergeCount = 6, Sells = 7, SellPrice = 8, SellsFor = 9 };
    enum Kind { Unknown, MoneyKind, TimedKind = 3, FrameKind = 4, CardKind = 5, ScoreCardKind = 10 };
    Kind kindOf(std::int32_t item) const;

private:
    bool isTimed(std::int32_t item) const;

    Kept<Estate> estates_;
    std::map<std::int32_t, Row> items_;
};

struct Content {
    std::int32_t item, count;
};
std::span<const Content> contentOf(std::int32_t chest);  // nothing: it isn't one
std::map<int, std::vector<Content>> readPackages();      // of rewards, by their numbers

DBAssistSvr::TItem itemOf(const Thing& thing);  // as it travels

}  // namespace localserver
