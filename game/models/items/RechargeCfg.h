// How money is changed: into diamonds, and these into coins.
#pragma once

#include "game/config/CfgLoader.h"

namespace game {

struct TExchangeGoldCfg {
    static constexpr const char* kFile = "ExchangeGoldCfg.bytes";
    std::int32_t iID = 0;  // its picture, too
    std::int64_t iGoldNum = 0;
    std::int64_t iDiamondCost = 0;
    std::string szExtra{};
    std::int32_t key() const { return iID; }
    void read(ReadBuffer& in) {
        in.value(iID).number(iGoldNum, 1024).number(iDiamondCost, 1024).text(szExtra, 1024);
    }
};
using ExchangeGoldCfgLoader = CfgLoader<TExchangeGoldCfg>;

struct TBuyDiamondCfg {
    static constexpr const char* kFile = "BuyDiamondCfg.bytes";
    std::int32_t iID = 0;        // its picture, too
    std::string szDiamondNum{};  // as the payment service wants it
    std::string szRmbPrice{};
    std::int32_t key() const { return iID; }
    void read(ReadBuffer& in) { in.value(iID).text(szDiamondNum, 1024).text(szRmbPrice, 1024); }
};
using BuyDiamondCfgLoader = CfgLoader<TBuyDiamondCfg>;

}  // namespace game
