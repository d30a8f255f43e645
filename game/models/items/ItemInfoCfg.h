// What things are, by their ids.
#pragma once

#include <algorithm>
#include <array>
#include <ctime>
#include <span>

#include "game/config/CfgLoader.h"

namespace game {

// Those that have a part of their own in the game.
inline constexpr std::int32_t kCoinItem = 2004000003, kDiamondItem = 2004000004, kCouponItem = 2004000005;
inline constexpr std::int32_t kGiftBoxItem = 2002010011, kMedalItem = 2003000001;  // their pictures
inline constexpr std::int32_t kVipGrowthItem = 2003000002;  // brings the next VIP level nearer
inline constexpr std::int32_t kClearNegScoreItem = 2007000013;
inline constexpr std::int32_t kScoreTimeItem = 2007000014;  // the one score card that counts in days
inline constexpr std::int32_t kEmojiSetItem = 2007020001;
inline constexpr std::int32_t kWeekCardItem = 2008010001, kMonthCardItem = 2008020001;
inline constexpr std::int32_t kFragmentItem = 2009010001;

inline constexpr std::int32_t kForever = 2147483647;  // a count of days without an end

enum ItemType {
    ITEM_TYPE_TIMED = 3,       // counts in days
    ITEM_TYPE_HEAD_FRAME = 4,  // so does this
    ITEM_TYPE_CARD = 5,
    ITEM_TYPE_NAMED = 6,  // its name says all
    ITEM_TYPE_SCORE_CARD = 10,
    ITEM_TYPE_FRAGMENT = 11,  // some make one other item
    ITEM_TYPE_COUNTED = 12,
};

struct TItemInfoCfg {
    static constexpr const char* kFile = "ItemInfoCfg.bytes";

    std::int32_t iItemID = 0;
    std::int32_t iType = 0;                        // ItemType, or another
    std::int32_t iMergeNum = 0;                    // fragments for one item
    std::int32_t iCanSell = 0;                     // 1: between these times
    std::int32_t iSellPrice = 0, iSellItemID = 0;  // what one brings: so many of these
    std::string szSellStartTime{}, szSellEndTime{};
    std::string szName{}, szDesc{};
    std::int32_t iUnitNo = 0;  // of the text "StoreItemUnit..." that counts them where no offer says how
    std::int32_t iAttrNum = 0;
    std::array<std::int32_t, 4> aiAttrID{};

    std::int32_t key() const { return iItemID; }
    bool isTimed() const { return iType == ITEM_TYPE_TIMED || iType == ITEM_TYPE_HEAD_FRAME; }
    bool canBeSold(std::time_t now) const;
    std::span<const std::int32_t> attributes() const { return std::span(aiAttrID).first(iAttrNum); }

    void read(ReadBuffer& in) {
        std::int32_t reserved = 0;
        std::string unit;
        in.value(iItemID).value(iType);
        for (int i = 0; i < 4; ++i) in.value(reserved);
        in.value(iMergeNum).value(iCanSell).value(iSellPrice).value(iSellItemID);
        in.text(szSellStartTime, 128).text(szSellEndTime, 128).text(szName, 32).text(szDesc, 128);
        in.number(iUnitNo, 32).value(iAttrNum);
        for (std::int32_t& id : aiAttrID) in.value(id);
        iAttrNum = std::clamp<std::int32_t>(iAttrNum, 0, aiAttrID.size());
    }
};
using ItemInfoCfgLoader = CfgLoader<TItemInfoCfg>;

// What an item is good for: "胜利积分", 10 percent more.
struct TItemAttributeCfg {
    static constexpr const char* kFile = "ItemAttributeCfg.bytes";
    std::int32_t iID = 0;
    std::int32_t iKind = 0;
    std::int32_t iPercent = 0;
    std::string szName{};
    std::int32_t key() const { return iID; }
    void read(ReadBuffer& in) { in.value(iID).value(iKind).value(iPercent).text(szName, 128); }
};
using ItemAttributeCfgLoader = CfgLoader<TItemAttributeCfg>;

}  // namespace game
