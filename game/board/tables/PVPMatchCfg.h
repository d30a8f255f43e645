// The rooms that a player can enter.
#pragma once

#include "game/config/CfgLoader.h"

namespace game {

enum RoomKind { HiddenPieces = 1, OpenPieces = 2, TwoPlayers = 3, FlipVariant = 4, RankedMatch = 5 };

struct TPVPMatchCfg {
    static constexpr const char* kFile = "PVPMatchCfg.bytes";
    std::int32_t id = 0;
    std::int32_t sceneId = 0;
    std::string sceneName;
    std::int32_t roomType = 0;  // one of RoomKind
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

    std::int32_t key() const { return id; }
    void read(ReadBuffer& in) {
        in.value(id).value(sceneId).text(sceneName, 256).value(roomType).value(baseCoins).value(reserved1);
        in.value(feeRate).value(limitRate).value(locked).value(unlockLevel).value(roomIndex);
        in.value(minCoins).value(maxCoins).value(reserved3).value(reserved4);
    }
};

class PVPMatchCfgLoader : public CfgLoader<TPVPMatchCfg> {
public:
    const TPVPMatchCfg* forScene(std::int32_t scene) const {  // null: there is no such room
        const auto room = std::ranges::find(rows(), scene, [](auto& row) { return row.second.sceneId; });
        return room == rows().end() ? nullptr : &room->second;
    }
};

}  // namespace game
