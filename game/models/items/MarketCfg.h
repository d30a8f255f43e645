// What is offered in the store, and for what.
#pragma once

#include "game/config/CfgLoader.h"

namespace game {

enum PriceType { PRICE_COINS = 1, PRICE_DIAMONDS = 2, PRICE_COUPONS = 3 };
enum MarketLabel { MARKET_LABEL_DISCOUNT = 3, MARKET_LABEL_LIMITED = 4 };

// An offer: so many of an item at once, for so much. The same item may be offered in several sizes and currencies.
struct TMarketCfg {
    static constexpr const char* kFile = "MarketCfg.bytes";

    std::int32_t iItemID = 0;
    std::int32_t iID = 0;  // of the offer
    std::int32_t iShow = 0;
    std::string szName{};
    std::int32_t iNum = 0;                        // pieces, or days
    std::string szUnit{};                         // "天"
    std::int32_t iLabel = 0;                      // MarketLabel, or another
    std::string szLimitDate{}, szDiscountDate{};  // until when; empty: for ever
    std::int32_t iPriceType = 0;                  // PriceType
    std::int32_t iDiscount = 100;                 // what is left of the price, in percent
    std::int64_t iPrice = 0;                      // before it; MyPropertyStoreManager::GetPrice knows today's
    std::string szDiamondNum{};
    std::string szDesc{};
    std::string szRewardNum{};

    std::int32_t key() const { return iID; }
    void read(ReadBuffer& in) {
        in.value(iItemID).value(iID).value(iShow).text(szName, 1024).value(iNum).text(szUnit, 1024);
        in.number(iLabel, 1024).text(szLimitDate, 1024).text(szDiscountDate, 1024);
        in.value(iPriceType).value(iDiscount).number(iPrice, 1024);
        in.text(szDiamondNum, 1024).text(szDesc, 1024).text(szRewardNum, 1024);
    }
};
using MarketCfgLoader = CfgLoader<TMarketCfg>;

}  // namespace game
