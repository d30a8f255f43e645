/*
 * Keeps a small choice of coupon offers for each player and sells from it. Every order passes
 * through marketOf, which replaces the choice when a new market day has begun, before buy or
 * refresh works on it. fill derives the choice from the day, the player and the number of
 * refreshes, so nothing random has to be kept. The reply copies the market last and so shows the
 * goods as the order has left them.
 */
#include "localserver/property/CouponMarket.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "localserver/property/Payer.h"

namespace localserver {

using namespace ZIVODianQuanMarket;

namespace {

enum Command { Buy = 2, Refresh = 3 };

// Taking off ten hours moves the change of day: second 122399 (09:59:59) gives 86399 / 86400 = 0,
// and 122400 gives 1.
std::int64_t marketDay(std::time_t time) {
    return (time - 10 * 3600) / (24 * 3600);
}

// He says who he is in a block of its own, and only when he buys.
void checkPayer(const Logins& logins, const CReqDQMarketPara& order) {
    if (order.text_szTransparent() != "40") throw Refusal("another sender");
    if (order.iCmdID != Buy) {
        if (order.nDiamondReqInfoLen != 0) throw Refusal("credentials that nobody asked for");
        return;
    }
    requirePayerBlock(logins, order.dwUin, order.bytes_szDiamondReqInfo());
}

}  // namespace

CouponMarket::CouponMarket(Database& database, Commands& commands, const Logins& logins, Property& property,
                           StoreAnswers& store)
    : property_(property), store_(store), markets_(database, "couponMarket") {
    commands.on<Order>({.shMsgID = 16095, .service = 160}, [this, &logins](const Order& order) {
        checkPayer(logins, order);
        marketOf(order.dwUin);
        auto reply = std::make_unique<CRspDQMarketPara>();
        reply->iCmdID = order.iCmdID;
        if (order.iCmdID == Buy) reply->iResult = buy(order);
        if (order.iCmdID == Refresh) reply->iResult = refresh(order.dwUin);
        reply->stMarketInfo = marketOf(order.dwUin);
        return reply;
    });
}

CouponMarket::Market& CouponMarket::marketOf(std::uint32_t uin) {
    Market& market = markets_[uin];
    if (marketDay(market.dwLastUpdateTime) != marketDay(clocks::seconds())) {
        // The count goes back first because fill reads it; it also brings the price of a refresh
        // down to 10 again.
        market.dwRefreshCount = 0;
        fill(uin, market);
    }
    return market;
}

void CouponMarket::fill(std::uint32_t uin, Market& market) const {
    constexpr std::size_t kGoods = 9, kStep = 5;
    std::vector<StoreAnswers::Offer> offers = store_.offers();
    std::erase_if(offers, [](auto& offer) { return offer.price.currency != Currency::Coupons; });
    const std::time_t now = clocks::seconds();
    // Nine goods are cut from the offers as from a ring, five further on for each day or refresh.
    // With 20 offers and a sum of 7, first is 35, so the goods are 15 to 19 and 0 to 3; a refresh
    // makes it 40 and they are 0 to 8.
    const std::size_t first = (marketDay(now) + uin + market.dwRefreshCount) * kStep;
    market.dwLastUpdateTime = std::uint32_t(now);
    market.nItemCount = 0;
    // With fewer than nine offers each appears once, and with none the loop and its modulo are not
    // reached.
    for (std::size_t i = 0; i < std::min(kGoods, offers.size()); ++i) {
        const auto& offer = offers[(first + i) % offers.size()];
        market.add_astItemState() = {offer.item, offer.count, 0};
    }
}

std::int32_t CouponMarket::buy(const Order& order) {
    Market& market = marketOf(order.dwUin);
    for (ItemState& goods : std::span(market.astItemState, std::size_t(market.nItemCount))) {
        if (goods.iGoodsID != order.iGoodsID || goods.iCount != order.iCount || goods.iFlag != 0) continue;
        const auto result =
            store_.buy(order.dwUin, store_.findOffer(goods.iGoodsID, goods.iCount, Currency::Coupons));
        // The flag is set on success alone, so after a failed purchase he can try again. Once set,
        // these goods are skipped until the next fill.
        goods.iFlag = result == StoreAnswers::Done;
        return result;
    }
    return StoreAnswers::NotOffered;
}

std::int32_t CouponMarket::refresh(std::uint32_t uin) {
    constexpr std::uint32_t kMost = 10;
    Market& market = marketOf(uin);
    if (market.dwRefreshCount >= kMost) return StoreAnswers::NotOffered;
    // The price runs 10, 20, 40 up to 5120 for the tenth refresh; kMost also keeps the shift
    // small.
    if (!property_.take(uin, {Currency::Coupons, 10 << market.dwRefreshCount}))
        return StoreAnswers::TooFewCoupons;
    // Must come before fill, or the same goods would return with their flags cleared.
    ++market.dwRefreshCount;
    fill(uin, market);
    return StoreAnswers::Done;
}

}  // namespace localserver
