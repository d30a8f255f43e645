// One purchase, before it is made: what is wanted, and what the player is to be told first (ItemModel::JudgePopUpKind).
#pragma once

#include <cstdint>
#include <string>

#include "game/models/items/MarketCfg.h"

namespace game {

enum BuyKind {
    BUYKIND_EXCHANGECOIN = 0,  // diamonds into coins
    BUYKIND_COIN = 2,
    BUYKIND_DIAMOND = 3,
    BUYKIND_RENEWDIAMOND = 4,
    BUYKIND_RENEWCOIN = 5,
};

enum PopUpType {
    COINNOTENOUGH = 2,
    DIAMONDNOTENOUGH = 3,
    CARDCONFIRM = 4,     // a week or month card
    DIAMONDCONFIRM = 5,  // the player wants to be asked before he spends diamonds
    DIAMONDDIRECT = 6,
    NOPOPUP = 10,  // he has been told already, or there is nothing to tell
    COINDIRECT = 11,
    EMOJICONFIRM = 14,  // no judge answers this; who sells emojis may ask it
};

struct PopUpInfo {
    std::int32_t propertyID = 0;     // the item
    std::int32_t propertyKind = 0;   // PriceType
    std::int32_t propertyNum = 0;    // pieces, or days
    std::int32_t cardDayNum = 0;     // of the week and the month card; 0 for everything else
    std::int32_t coinNum = 0;        // that an exchange is to bring
    std::int64_t propertyPrice = 0;  // as it is shown
    std::string propertyName{};
    std::string diamondNum{}, rewardNum{};  // that come with it
    std::int32_t validity = 0;              // the days that his card of this kind is still good
};

}  // namespace game
