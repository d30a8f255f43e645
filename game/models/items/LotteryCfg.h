// Prizes that tasks name by a number of their own.
#pragma once

#include <array>

#include "game/config/CfgLoader.h"

namespace game {

struct TLotteryCfg {
    static constexpr const char* kFile = "LotteryCfg.bytes";
    std::int32_t iID = 0;
    std::int32_t iLotteryID = 0;
    std::int32_t iItemID = 0;
    std::array<std::int32_t, 6> aiMore{};  // for the servers
    std::int32_t key() const { return iID; }
    void read(ReadBuffer& in) {
        in.value(iID).value(iLotteryID).value(iItemID);
        for (std::int32_t& value : aiMore) in.value(value);
    }
};
using LotteryCfgLoader = CfgLoader<TLotteryCfg>;

}  // namespace game
