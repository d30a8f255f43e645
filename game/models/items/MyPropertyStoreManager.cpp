/*
 * Turns the configured offers and the list of owned things into copies that the store and bag
 * screens can show, and keeps the coupon market as last answered. Bag questions go to ItemModel on
 * each call and offers are read from the market table, so neither is cached here. Requests to the
 * coupon market leave through ItemModel::Order and so fall under its rule of one purchase at a
 * time. An answer comes back to OnDQMarket, a missing one to OnNoMarket; after a purchase that was
 * refused or may have been lost, both ask for the market again.
 */
#include "game/models/items/MyPropertyStoreManager.h"

#include <algorithm>
#include <set>

#include "clocks/Clocks.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Items.h"
#include "game/notices/Network.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/text/StringParser.h"
#include "game/text/TimeText.h"

namespace game {
namespace {

constexpr std::int32_t kHour = 3600, kDay = 24 * kHour;

// For a time that isn't negative: 86401 seconds in days give (86401 + 86399) / 86400 = 2, exactly
// 86400 give 1, and 0 stays 0.
std::int32_t roundedUp(std::int64_t seconds, std::int32_t unit) {
    return std::int32_t((seconds + unit - 1) / unit);
}

// What can be sold is shown so even while it is in use: selling is asked first.
STATUSOFUSE stateOf(const ItemInfo& item, const TItemInfoCfg& cfg) {
    if (cfg.canBeSold(clocks::seconds())) return STATUSOFUSE_SELL;
    return item.inUse ? STATUSOFUSE_INUSE : STATUSOFUSE_NOTINUSE;
}

// As the bag shows it.
_PropertyInfo propertyOf(const ItemInfo& item) {
    const bool isForever = item.expires == 0;
    // Negative for a thing that lasts for ever, whose `expires` is 0; hence both uses ask
    // `isForever` first.
    const std::int64_t left = item.expires - clocks::seconds();
    // The hours belong to the day that has begun: 90000 seconds left are 2 days, and 90000 % 86400
    // = 3600 gives 1 hour.
    _PropertyInfo property{.iItemID = item.id,
                           .iNum = item.count,
                           .iRestDay = isForever ? kForever : roundedUp(left, kDay),
                           .iRestHour = isForever ? kForever : roundedUp(left % kDay, kHour),
                           .iState = item.inUse ? STATUSOFUSE_INUSE : STATUSOFUSE_NOTINUSE};
    // A thing without configuration stays in the bag, with number, count and time, but without
    // name and type.
    if (const TItemInfoCfg* cfg = ItemModel::GetItemCfg(item.id)) {
        property.iType = cfg->iType;
        property.strName = cfg->szName;
        property.strDesc = cfg->szDesc;
        property.iState = stateOf(item, *cfg);
    }
    return property;
}

// By the number of the offer, not of the item: finding an item means walking through, and "first"
// means the lowest offer number.
const std::map<std::int32_t, TMarketCfg>& market() {
    return configTable<MarketCfgLoader>().rows();
}

std::int32_t daysLeftOfCard(std::int32_t item) {
    const TableSession& session = TableSession::GetInstance();
    if (item == kWeekCardItem) return session.m_nWeekCardValidateDay;
    return item == kMonthCardItem ? session.m_nMonthCardValidateDay : 0;
}

// The first offer of each item of these kinds that isn't for coupons.
std::vector<TMarketCfg> firstOffers(std::initializer_list<std::int32_t> types) {
    std::vector<TMarketCfg> offers;
    std::set<std::int32_t> seen;
    for (const auto& [id, offer] : market()) {
        const TItemInfoCfg* item = ItemModel::GetItemCfg(offer.iItemID);
        // Coupon offers are passed over before `seen` notes the item, so an item whose lowest
        // offer is for coupons still appears with its next one.
        if (offer.iPriceType == PRICE_COUPONS || !item || std::ranges::count(types, item->iType) == 0)
            continue;
        if (seen.insert(offer.iItemID).second) offers.push_back(offer);
    }
    return offers;
}

}  // namespace

void MyPropertyStoreManager::Init() {
    NetModel::Init();
    forgetPlayer();
    // What he has bought last is marked there, though the answer was lost with the line.
    engine::notices().observe(this, NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE, [this] {
        // Nothing is asked for a player who hasn't had a market yet; forgetPlayer takes him back
        // to that.
        if (m_stMarketInfo.nItemCount > 0) ReqDQMarket(0, 0, DQ_MARKET_QUERY);
    });
}

void MyPropertyStoreManager::forgetPlayer() {
    m_stMarketInfo = {};
}

// --- the bag

std::vector<_PropertyInfo> MyPropertyStoreManager::getMyPropertyInfo() const {
    std::vector<_PropertyInfo> bag;
    std::ranges::transform(ItemModel::GetInstance().GetItems(), std::back_inserter(bag), propertyOf);
    return bag;
}

std::optional<_PropertyInfo> MyPropertyStoreManager::getPropertyInfo(std::int32_t item) const {
    const ItemInfo* owned = ItemModel::GetInstance().GetItemInfo(item);
    return owned ? std::optional(propertyOf(*owned)) : std::nullopt;
}

bool MyPropertyStoreManager::IsHaveForeverItem(std::int32_t item) const {
    const TItemInfoCfg* cfg = ItemModel::GetItemCfg(item);
    // Only timed things can answer true; for others `expires` isn't even looked at. All entries
    // are searched, since the same item may lie in the bag more than once.
    return cfg && cfg->isTimed() &&
           std::ranges::any_of(ItemModel::GetInstance().GetItems(), [item](const ItemInfo& owned) {
               return owned.id == item && owned.expires == 0;
           });
}

bool MyPropertyStoreManager::judgeEmotionID() const {
    return std::ranges::any_of(ItemModel::GetInstance().GetItems(), [](const ItemInfo& owned) {
        // The sets have three numbers in a row, beginning with kEmojiSetItem.
        return owned.id >= kEmojiSetItem && owned.id <= kEmojiSetItem + 2;
    });
}

// --- offers

std::vector<TMarketCfg> MyPropertyStoreManager::GetMarketHeadCfg() const {
    return firstOffers({ITEM_TYPE_HEAD_FRAME});
}

std::vector<TMarketCfg> MyPropertyStoreManager::GetMarketItemCfg() const {
    return firstOffers({ITEM_TYPE_TIMED, ITEM_TYPE_CARD, ITEM_TYPE_SCORE_CARD});
}

std::vector<TMarketCfg> MyPropertyStoreManager::GetMarketCfgVecByID(std::int32_t item) const {
    std::vector<TMarketCfg> offers;
    for (const auto& [id, offer] : market())
        if (offer.iItemID == item && (offer.iPriceType == PRICE_COINS || offer.iPriceType == PRICE_DIAMONDS))
            offers.push_back(offer);
    return offers;
}

const TMarketCfg* MyPropertyStoreManager::GetMarketCfgByID(std::int32_t item) const {
    const auto first = std::ranges::find(market(), item, [](auto& row) { return row.second.iItemID; });
    return first == market().end() ? nullptr : &first->second;
}

const TMarketCfg* MyPropertyStoreManager::GetMarketCfg(std::int32_t item, std::int32_t num) const {
    const TMarketCfg* found = nullptr;
    for (const auto& [id, offer] : market()) {
        if (offer.iItemID != item || offer.iNum != num) continue;
        // A coupon offer ends the search at once; the first one for other money is only kept in
        // case none comes.
        if (offer.iPriceType == PRICE_COUPONS) return &offer;
        if (!found) found = &offer;
    }
    return found;
}

std::int64_t MyPropertyStoreManager::GetPrice(const TMarketCfg& offer) {
    // The last day still counts, as loadRestDay gives 0 for it. It gives 0 for an empty date, too:
    // such a discount has no end. A date that can't be read means the full price.
    const bool isReduced = offer.iLabel == MARKET_LABEL_DISCOUNT && loadRestDay(offer.szDiscountDate) >= 0;
    // Multiplied first, in 64 bits, then rounded down: 99 at 80 percent is 7920 / 100 = 79.
    return isReduced ? offer.iPrice * offer.iDiscount / 100 : offer.iPrice;
}

// The price is today's, so the judge compares the purse with what the screen shows. `coinNum`
// stays 0: an offer is no exchange.
PopUpInfo MyPropertyStoreManager::GetPopUp(const TMarketCfg& offer) {
    return {.propertyID = offer.iItemID,
            .propertyKind = offer.iPriceType,
            .propertyNum = offer.iNum,
            .cardDayNum = offer.iItemID == kWeekCardItem    ? 7
                          : offer.iItemID == kMonthCardItem ? 30
                                                            : 0,
            .propertyPrice = GetPrice(offer),
            .propertyName = offer.szName,
            .diamondNum = offer.szDiamondNum,
            .rewardNum = offer.szRewardNum,
            .validity = daysLeftOfCard(offer.iItemID)};
}

int MyPropertyStoreManager::loadRestDay(std::string_view date) {
    if (date.empty()) return 0;
    const std::tm now = clocks::local();
    char today[16];
    std::strftime(today, sizeof today, "%Y/%m/%d", &now);
    return daysBetween2Date(today, date).value_or(-1);
}

// --- the coupon market

std::span<const MyPropertyStoreManager::Route> MyPropertyStoreManager::routes() {
    static constexpr Route kRoutes[] = {route<SC_TAMBOHALL_DQ_MARKET, &MyPropertyStoreManager::OnDQMarket,
                                              &MyPropertyStoreManager::OnNoMarket>};
    return kRoutes;
}

void MyPropertyStoreManager::ReqDQMarket(std::int32_t goods, std::int32_t count, DQMarketCommand command) {
    ItemModel::GetInstance().Order(CS_TAMBOHALL_DQ_MARKET,
                                   {.iCmdID = command, .iGoodsID = goods, .iCount = count});
}

// What he has bought is marked there.
void MyPropertyStoreManager::OnNoMarket(const Unanswered& question) {
    // A lost query has changed nothing, and asking again from here would go on for as long as
    // nobody answers.
    if (question.question.get(CS_TAMBOHALL_DQ_MARKET)->iCmdID == DQ_MARKET_QUERY) return;
    ItemModel::GetInstance().TellOfNoAnswer(question);
    // What was never sent can't have changed the market. Otherwise the new list shows whether the
    // goods are marked as bought.
    if (question.end != End::NotSent) ReqDQMarket(0, 0, DQ_MARKET_QUERY);
}

void MyPropertyStoreManager::OnDQMarket(const ZIVODianQuanMarket::CRspDQMarketPara& reply) {
    const bool isPurchase = reply.iCmdID != DQ_MARKET_QUERY;
    // A refusal leaves the goods that he sees. The new ones are stored before the notice, whose
    // observers read them from here.
    if (reply.iResult == 0) m_stMarketInfo = reply.stMarketInfo;
    if (reply.iResult == 0 && isPurchase) {
        ItemModel::AskWhatHeHas(SC_TAMBOHALL_DQ_MARKET);
        TipsLayer::showTips(textOf(reply.iCmdID == DQ_MARKET_BUY ? "buySuccess" : "ShuaxinSuccess"));
    }
    engine::notices().post(NOTIFY_ON_DQ_MARKET, {reply.iCmdID, reply.iResult});
    // A refused query ends here; if it reached the request at the end, each refusal would bring
    // the next query.
    if (reply.iResult == 0 || !isPurchase) return;
    ItemModel::TellOfRefusal(SC_TAMBOHALL_DQ_MARKET, reply.iResult);
    ReqDQMarket(0, 0, DQ_MARKET_QUERY);  // he has seen another one
}

}  // namespace game
