// What VIP levels take and bring.
#pragma once

#include "game/config/CfgLoader.h"

namespace game {

struct TVIPGrowthCfg {
    static constexpr const char* kFile = "VIPGrowthCfg.bytes";
    std::int32_t iLevel = 0;
    std::int32_t iGrowth = 0;  // from the very beginning
    std::int32_t key() const { return iLevel; }
    void read(ReadBuffer& in) { in.value(iLevel).value(iGrowth).require(iGrowth >= 0); }
};
using VIPGrowthCfgLoader = CfgLoader<TVIPGrowthCfg>;

struct TVIPPowerCfg {
    static constexpr const char* kFile = "VIPPowerCfg.bytes";
    std::int32_t iLevel = 0;
    std::int32_t iGrowth = 0;  // each day
    std::int32_t iTickets = 0;
    std::int32_t iValue3 = 0, iValue4 = 0;  // nobody reads them
    float fRate = 0;                        // more score, as a share
    std::int32_t iFlag = 0;                 // above 0: chat pictures for members
    std::int32_t iTasks = 0;                // so many daily tasks bring more
    std::int32_t iStep = 0;

    std::int32_t key() const { return iLevel; }
    void read(ReadBuffer& in) {
        in.value(iLevel).value(iGrowth).value(iTickets).value(iValue3).value(iValue4);
        in.value(fRate).value(iFlag).value(iTasks).value(iStep);
    }
};
using VIPPowerCfgLoader = CfgLoader<TVIPPowerCfg>;

}  // namespace game
