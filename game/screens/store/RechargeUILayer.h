// Where the player gets diamonds for money, and coins and coupons for diamonds:
//
//     openScreen(ways::Recharge, RECHARGE_TAB_COIN);
#pragma once

#include <optional>

#include "engine/ui/ListView.h"
#include "game/screens/common/Purses.h"
#include "game/screens/store/RechargeListViewGrid.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class RechargeUILayer : public UIBaseLayer {
public:
    explicit RechargeUILayer(RechargeTab tab);

private:
    void Start() override;
    void SwitchTab(RechargeTab tab);
    void ShowOffers(const auto& offers);
    void ShowDoubles();  // whose first purchase brings twice as much
    void ShowGifts();

    void OnQueryActivity(int kind);

    const RechargeTab m_firstTab;
    km::TabCheckBoxGroup m_tabs{[this](int tab) { SwitchTab(RechargeTab(tab)); }};
    std::optional<Purses> m_purses;
    engine::ListView* m_list = nullptr;
    std::vector<engine::Own<RechargeListViewGrid>> m_cells;
};

}  // namespace game
