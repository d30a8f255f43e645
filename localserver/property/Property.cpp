/*
 * Keeps each player's purse and bag, and reads from the tables what items and reward packages are.
 * give sorts what it gets by kind: money goes to the purse, a chest is opened by calling give for
 * its contents, timed things gain days and the rest gain count. Lookups in the bag go through
 * bagOf, which first throws out what is used up or expired. take therefore just lowers a count and
 * leaves the empty entry for the next lookup to remove.
 */
#include "localserver/property/Property.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "messages/community/DBAssistSvr.h"

namespace localserver {
namespace {

constexpr std::int32_t kCoins = 2004000003, kDiamonds = 2004000004, kCoupons = 2004000005;
constexpr std::int32_t kScoreTimeCard = 2007000014, kWeekCard = 2008010001, kMonthCard = 2008020001;
constexpr std::time_t kDay = 24 * 3600;

bool isGone(const Thing& thing) {
    return thing.count <= 0 || (thing.until != 0 && thing.until <= clocks::seconds());
}

}  // namespace

// The span points into a static map and stays valid for the whole run. An empty one is how give
// tells that an item is no chest.
std::span<const Content> contentOf(std::int32_t chest) {
    static const std::map<std::int32_t, std::vector<Content>> kChests = {
        {2099010001, {{kCoins, 3000}, {2010010001, 2}}},
        {2099010002, {{kCoins, 6000}, {2009010001, 3}}},
        {2099010003, {{2009010001, 5}, {2007000011, 3}, {2010010003, 1}}},
    };
    const auto known = kChests.find(chest);
    return known == kChests.end() ? std::span<const Content>() : known->second;
}

// Things with their counts, then more things, one of each.
std::map<int, std::vector<Content>> readPackages() {
    // Each of the first things takes three columns, of which item and count are read: the third
    // thing (i = 2) lies in columns 11 and 12.
    enum { Count = 4, First = 5, Width = 3, MoreCount = 20, FirstMore = 25 };
    std::map<int, std::vector<Content>> packages;
    for (const Row& row : readTable("PackageRewardCfg")) {
        std::vector<Content>& things = packages[int(row.number(0))];
        for (int i = 0; i < row.number(Count); ++i)
            things.push_back({std::int32_t(row.number(First + i * Width)),
                              std::int32_t(row.number(First + i * Width + 1))});
        for (int i = 0; i < row.number(MoreCount); ++i)
            things.push_back({std::int32_t(row.number(FirstMore + i)), 1});
    }
    return packages;
}

Property::Property(Database& database) : estates_(database, "property") {
    for (Row& row : readTable("ItemInfoCfg")) {
        // The id is read before the row is moved away. If an id comes twice, emplace keeps the
        // first row.
        const auto id = std::int32_t(row.number(0));
        items_.emplace(id, std::move(row));
    }
}

const Row* Property::item(std::int32_t id) const {
    const auto known = items_.find(id);
    return known == items_.end() ? nullptr : &known->second;
}

Property::Kind Property::kindOf(std::int32_t id) const {
    const Row* known = item(id);
    return known ? Kind(known->number(KindColumn)) : Unknown;
}

bool Property::isTimed(std::int32_t id) const {
    const Kind kind = kindOf(id);
    return kind == TimedKind || kind == FrameKind || kind == CardKind || id == kScoreTimeCard;
}

// Erasing shifts the things behind the gap, so a pointer from find or a reference into the bag
// holds only until the next call that comes through here.
const std::vector<Thing>& Property::bagOf(std::uint32_t uin) {
    auto& bag = of(uin).bag;
    std::erase_if(bag, isGone);
    return bag;
}

Thing* Property::find(std::uint32_t uin, std::int32_t id) {
    bagOf(uin);
    auto& bag = of(uin).bag;
    const auto thing = std::ranges::find(bag, id, &Thing::item);
    return thing == bag.end() ? nullptr : &*thing;
}

bool Property::hasForever(std::uint32_t uin, std::int32_t id) {
    // Things that aren't timed also have until at 0, so without this test they would pass as owned
    // for ever.
    const Thing* thing = isTimed(id) ? find(uin, id) : nullptr;
    return thing && thing->until == 0;
}

std::int32_t Property::frameOf(std::uint32_t uin) {
    const auto& bag = bagOf(uin);
    const auto worn = std::ranges::find_if(
        bag, [this](const Thing& thing) { return thing.inUse && kindOf(thing.item) == FrameKind; });
    return worn == bag.end() ? 0 : worn->item;
}

int Property::daysLeft(std::uint32_t uin, std::int32_t id) {
    const Thing* thing = find(uin, id);
    // Adding a day less one second rounds up: one second left gives 1, and 86401 seconds give 2.
    return thing ? int((thing->until - clocks::seconds() + kDay - 1) / kDay) : 0;
}

void Property::give(std::uint32_t uin, std::int32_t id, std::int32_t count) {
    Estate& estate = of(uin);
    if (id == kCoins) estate.coins += count;
    if (id == kDiamonds) estate.diamonds += count;
    if (id == kCoupons) estate.coupons += count;
    // Money is already in the purse and needs no place in the bag; an item the table doesn't know
    // is dropped without an error.
    if (kindOf(id) == Unknown || kindOf(id) == MoneyKind) return;
    if (!contentOf(id).empty()) {
        // Two of chest 2099010001 bring 6000 coins and four of 2010010001.
        for (const Content& content : contentOf(id)) give(uin, content.item, content.count * count);
        return;
    }

    Thing* thing = find(uin, id);
    if (!isTimed(id)) {
        if (!thing) thing = &estate.bag.emplace_back(Thing{.item = id});
        thing->count += count;
        return;
    }
    // A new timed thing starts as ending now, and the days are added below; its count stays 1.
    // find has removed an expired one, so lost time isn't counted against the new days.
    if (!thing) thing = &estate.bag.emplace_back(Thing{.item = id, .count = 1, .until = clocks::seconds()});
    const std::int64_t days = id == kWeekCard ? 7 * count : id == kMonthCard ? 30 * count : count;
    // What is owned for ever stays so when more days come. Otherwise they add up: three days left
    // and seven more make ten.
    if (days == kForever)
        thing->until = 0;
    else if (thing->until != 0)
        thing->until += days * kDay;
}

bool Property::take(std::uint32_t uin, Price price) {
    // Generic because the purses differ in width; the cast loses nothing, since the amount is no
    // larger than the purse. A negative price is refused, as subtracting it would add money.
    const auto pay = [&price](auto& purse) {
        if (price.amount < 0 || purse < price.amount) return false;
        purse -= static_cast<std::decay_t<decltype(purse)>>(price.amount);
        return true;
    };
    Estate& estate = of(uin);
    switch (price.currency) {
        case Currency::Coins:
            return pay(estate.coins);
        case Currency::Diamonds:
            return pay(estate.diamonds);
        case Currency::Coupons:
            return pay(estate.coupons);
    }
    return false;
}

bool Property::take(std::uint32_t uin, std::int32_t id, std::int32_t count) {
    Thing* thing = find(uin, id);
    if (!thing || count < 1 || thing->count < count) return false;
    thing->count -= count;
    return true;
}

std::optional<std::int32_t> Property::playScoreCard(std::uint32_t uin) {
    for (const Thing& thing : bagOf(uin)) {
        if (!thing.inUse || kindOf(thing.item) != ScoreCardKind) continue;
        // Copied because take goes through bagOf, which may erase things and leave the reference
        // dangling. For the same reason the loop ends right after.
        const std::int32_t card = thing.item;
        take(uin, card, 1);
        return card;
    }
    return {};
}

DBAssistSvr::TItem itemOf(const Thing& thing) {
    DBAssistSvr::TItem item{
        .iID = thing.item, .iCount = thing.count, .iValidTime = std::int32_t(thing.until)};
    const std::uint8_t flags[8] = {std::uint8_t(thing.inUse)};
    item.set_szReserved(gemlo_pdx::BytesView(flags));
    return item;
}

}  // namespace localserver
