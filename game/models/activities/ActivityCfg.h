// The activities that there can be, as the player reads them, and what they bring. Which of them run is told by the servers
// (ActivityModel.h).
#pragma once

#include "game/config/CfgLoader.h"

namespace game {

struct TActivityCfg {
    static constexpr const char* kFile = "ActivityCfg.bytes";
    static constexpr std::int32_t kNoticePage = 6;  // a way of being shown: as a page to read

    std::int32_t iID = 0;     // ActivityKind (ActivityRules.h)
    std::int32_t iOrder = 0;  // of the tabs
    std::string szName{};
    std::int32_t iShowType = 0;
    std::int32_t iValue1 = 0, iValue2 = 0;  // nobody reads these, nor the two texts
    std::string szDesc{};
    std::int32_t iTagType = 0;    // 1 hot, 2 new, 3 for a short time
    std::int32_t iKeyItemID = 0;  // what is exchanged for prizes
    std::string szText1{}, szText2{};
    std::string szStartTime{}, szEndTime{};
    // By prize: how many keys it costs, or the number beside its row; how much it takes to get it, or how often it can be had;
    // and the package that it is (PackageRewardCfg.h).
    std::vector<std::int32_t> costs{}, limits{}, packages{};
    std::int32_t iIsTask = 0;  // not 0: its prizes come with the tasks of this group

    std::int32_t key() const { return iID; }
    void read(ReadBuffer& in) {
        constexpr int kText = 1024;
        in.value(iID).value(iOrder).text(szName, kText).value(iShowType).value(iValue1).value(iValue2);
        in.text(szDesc, kText).value(iTagType).value(iKeyItemID);
        for (std::string* text : {&szText1, &szText2, &szStartTime, &szEndTime}) in.text(*text, kText);
        in.list(costs, 5).list(limits, 5).list(packages, 10).value(iIsTask);
    }
};
using ActivityCfgLoader = CfgLoader<TActivityCfg>;

}  // namespace game
