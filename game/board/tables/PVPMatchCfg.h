// The rooms that a player can enter, from "PVPMatchCfg.bytes".
#pragma once

#include "game/config/CfgLoader.h"

namespace game {

struct TPVPMatchCfg {
    std::int32_t id = 0;
    std::int32_t sceneId = 0;
    std::string sceneName;
    std::int32_t roomType = 0;  // kind of room, from 1; 4 is the flip variant
    std::int32_t baseCoins = 0;
    std::int32_t reserved1 = 0;
    float feeRate = 0;           // the table's fee is this share of baseCoins
    std::int32_t limitRate = 0;  // shown in per cent; 0 or less: no limit
    std::int32_t locked = 0;
    std::int32_t unlockLevel = 0;  // the player's level that opens the scene
    std::int32_t roomIndex = 0;    // among the rooms of its kind
    std::int32_t minCoins = 0;     // needed to enter
    std::int32_t maxCoins = 0;
    std::int32_t reserved3 = 0;
    std::int32_t reserved4 = 0;

    void read(ReadBuffer& in) {
        in.value(id).value(sceneId).text(sceneName, 256).value(roomType).value(baseCoins).value(reserved1);
        in.value(feeRate).value(limitRate).value(locked).value(unlockLevel).value(roomIndex);
        in.value(minCoins).value(maxCoins).value(reserved3).value(reserved4);
    }
};
using PVPMatchCfgLoader = CfgLoader<TPVPMatchCfg>;

}  // namespace game
