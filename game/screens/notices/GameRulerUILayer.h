// The rules of the mode whose rooms are shown, and what the ranked matches bring.
#pragma once

#include "engine/ui/ListView.h"
#include "game/screens/common/ItemGrid.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace MatchSvr {
struct TMatchPrizeArray;
}

namespace game {

class GameRulerUILayer : public UIBaseLayer {
public:
    GameRulerUILayer();

private:
    void Start() override;
    void RefreshMatchReward();
    void ShowReward(int rank, const MatchSvr::TMatchPrizeArray& prize);

    engine::ListView* m_match = nullptr;
    std::vector<engine::Own<ItemGrid>> m_cells;
};

}  // namespace game
