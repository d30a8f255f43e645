// Packages of rewards, by number. Activities and the daily sign-in give them.
#pragma once

#include "game/config/CfgLoader.h"

namespace game {

struct TPackageRewardCfg {
    static constexpr const char* kFile = "PackageRewardCfg.bytes";

    struct Reward {
        std::int32_t iItemID = 0;
        std::int32_t iCount = 0;  // kForever: a thing without an end
        std::string szText{};
        void read(ReadBuffer& in) { in.value(iItemID).value(iCount).text(szText, 256); }
    };

    std::int32_t iID = 0;
    std::int32_t iValue1 = 0, iValue2 = 0;
    std::int32_t iDay = 0;  // of the month, for a box of the daily sign-in
    std::vector<Reward> rewards{};
    std::vector<std::int32_t> firstList{};
    std::vector<std::int32_t> itemIDs{};  // more items; the first is a box's picture

    std::int32_t key() const { return iID; }
    void read(ReadBuffer& in) {
        in.value(iID).value(iValue1).value(iValue2).value(iDay);
        std::int32_t lengths = 0;
        in.list(rewards, 5).value(lengths).entries(firstList, lengths, 4).entries(itemIDs, lengths, 4);
    }
};
using PackageRewardCfgLoader = CfgLoader<TPackageRewardCfg>;

}  // namespace game
