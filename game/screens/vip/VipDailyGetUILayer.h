// What a VIP player gets each day, and how far he is from the next level.
#pragma once

#include "game/screens/common/ItemGrid.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Vip.h"

namespace game {

class VipDailyGetUILayer : public UIBaseLayer {
public:
    explicit VipDailyGetUILayer(const DailyVipGift& gift);

private:
    void Start() override;
    void ShowGift();
    void ShowGrowth();
    void OnBtnSpeedUp();
    void OnBtnOk();

    const DailyVipGift m_gift;
    std::vector<engine::Own<ItemGrid>> m_cells;
};

}  // namespace game
