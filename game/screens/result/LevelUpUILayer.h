// Celebrates a new level, and shows what it brings.
//
//     openScreen<LevelUpUILayer>(me, std::vector<ItemCount>{{2004000003, 500}});
#pragma once

#include "game/screens/common/ItemGrid.h"
#include "game/settings/player/PlayerOnlineInfo.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class LevelUpUILayer : public UIBaseLayer {
public:
    LevelUpUILayer(const PlayerOnlineInfo& player, std::vector<ItemCount> rewards);

private:
    void Start() override;

    std::string m_strHeadPath;
    int m_nLevel;
    std::vector<ItemCount> m_rewards;
    engine::Node *m_spHead = nullptr, *m_spLevel = nullptr, *m_prize = nullptr;
    std::vector<engine::Own<ItemGrid>> m_grids;
};

}  // namespace game
