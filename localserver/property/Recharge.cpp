/*
 * Sells coupons for diamonds through the store, and credits diamonds that were paid for in money.
 * The constructor joins the table of diamond offers with their gifts and registers two commands:
 * one buys coupons, the other tells which offers a player has bought before. Money doesn't come in
 * by these commands but through pay, which adds up the yuan, gives the gifts and records the
 * offer. paidBy hands that sum to others, such as the activities for money paid.
 */
#include "localserver/property/Recharge.h"

#include <stdexcept>

#include "localserver/property/Payer.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/ZIVOActivity.h"

namespace localserver {
namespace {

using namespace ZIVOActivity;

constexpr std::int32_t kCoupons = 2004000005;
enum Command { Query = 1, Buy = 2 };

template <class Order>
void checkPayer(const Logins& logins, const Order& order) {
    auto payer = std::make_unique<DBAssistSvr::TCommonDiamondReqInfo>();
    if (payer->unpack(order.bytes_szDiamondReqInfo()) != 0) throw Refusal("no credentials");
    requirePayer(logins, order.dwUin, *payer);
}

// By the offers of diamonds, in their order.
std::vector<int> giftPackages() {
    constexpr int kDiamonds = 9;
    for (const Row& row : readTable("ActivityCfg"))
        if (row.number(0) == kDiamonds) return numbersIn(listsIn(row).at(2));
    return {};
}

}  // namespace

Recharge::Recharge(Database& database, Commands& commands, const Logins& logins, Property& property,
                   StoreAnswers& store)
    : property_(property), bought_(database, "diamondsBought"), paid_(database, "yuanPaid") {
    const std::vector<int> gifts = giftPackages();
    const auto packages = readPackages();
    for (std::size_t i = 0; const Row& row : readTable("BuyDiamondCfg")) {
        // Gifts belong to offers by position, so i must advance with each row. Rows beyond the
        // list, or with a package number that isn't known, get no gifts.
        const auto gift = i < gifts.size() ? packages.find(gifts[i]) : packages.end();
        offers_[std::int32_t(row.number(1))] = {
            std::int32_t(row.number(2)), gift == packages.end() ? std::vector<Content>() : gift->second};
        ++i;
    }

    commands.on<CReqBuyDianQuanActivity>({.shMsgID = 16094, .service = 160}, [&store,
                                                                              &logins](const auto& order) {
        CRspBuyDianQuanActivity reply;
        reply.iCmdID = order.iCmdID;
        // Anything but a purchase gets the bare command back, and its credentials are not looked
        // at.
        if (order.iCmdID != Buy) return reply;
        checkPayer(logins, order);
        reply.iResult = store.buy(order.dwUin, store.findOffer(kCoupons, order.nCount, Currency::Diamonds));
        return reply;
    });
    commands.on<CReqBuyDiamondActivity>({.shMsgID = 16097, .service = 160},
                                        [this, &logins](const auto& order) {
                                            checkPayer(logins, order);
                                            CRspBuyDiamondActivity reply;
                                            reply.iCmdID = order.iCmdID;
                                            std::vector<std::uint8_t> isBought;
                                            // The map gives the flags in ascending order of
                                            // diamonds, whatever the order of the table: the one
                                            // for 60 comes before the one for 300.
                                            for (const auto& [offer, price] : offers_)
                                                isBought.push_back(bought_[order.dwUin].contains(offer));
                                            reply.set_szFirstBuyFlag(isBought);
                                            return reply;
                                        });
}

void Recharge::pay(std::uint32_t uin, std::int32_t diamonds) {
    const auto offer = offers_.find(diamonds);
    // Thrown before anything is changed, so a payment without an offer leaves no trace.
    if (offer == offers_.end()) throw std::runtime_error("such diamonds are not for sale");
    paid_[uin] += offer->second.yuan;
    for (const Content& gift : offer->second.gifts) property_.give(uin, gift.item, gift.count);
    // insert tells whether this offer is new to the player, so the doubling counts for each offer
    // by itself: 60 brings 120, a second 60 brings 60, and a first 300 still brings 600.
    const bool isFirst = bought_[uin].insert(diamonds).second;
    property_.of(uin).diamonds += isFirst ? 2 * diamonds : diamonds;
}

std::int32_t Recharge::paidBy(std::uint32_t uin) const {
    return paid_.get(uin);
}

}  // namespace localserver
