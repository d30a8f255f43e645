// Diamonds for money.
//
//     openScreen<BuyDiamondLayer>();
#pragma once

#include "engine/ui/ListView.h"
#include "game/screens/store/RechargeListViewGrid.h"
#include "game/shell/screens/AbstractLayer.h"

namespace game {

// The layout's widgets are bound by name in the constructor, and the grid is filled in onCreate.
class BuyDiamondLayer : public AbstractLayer {
public:
    BuyDiamondLayer();

private:
    void onCreate() override;
    void closeBtnBtnCallback();

    // Must be bound before onCreate, which puts the rows of cells into it.
    engine::ListView* m_list = nullptr;
    std::vector<engine::Own<RechargeListViewGrid>> m_cells;
};

}  // namespace game
