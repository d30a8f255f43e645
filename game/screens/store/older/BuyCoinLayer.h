// Coins for diamonds: the small packs. Before diamonds are spent the player may be asked (BuyHintPopUpLayer.h).
//
//     openScreen<BuyCoinLayer>();
#pragma once

#include "engine/ui/ListView.h"
#include "game/screens/store/RechargeListViewGrid.h"
#include "game/shell/screens/AbstractLayer.h"

namespace game {

class BuyCoinLayer : public AbstractLayer {
public:
    BuyCoinLayer();

private:
    void onCreate() override;
    void buyBtnCallback(const TExchangeGoldCfg& pack);
    void closeBtnBtnCallback();

    engine::ListView* m_list = nullptr;
    std::vector<engine::Own<RechargeListViewGrid>> m_cells;
};

}  // namespace game
