// Two pages of the activity centre: how one becomes a VIP, and what the first days as one bring. They lie in the centre's
// panel, drawn around its middle.
#pragma once

#include "game/screens/common/ItemGrid.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Vip.h"

namespace game {

class ActivityVipInviteLayer : public UIBaseLayer {
public:
    ActivityVipInviteLayer()
        : UIBaseLayer({.type = UI_TYPE_ACTIVITY_VIP_INVITE, .showMask = false, .blockAllTouch = false},
                      {.layout = "UI/ActivityUI/ActivityVipInviteLayer.csb"}) {}
};

class ActivityVipGrowLayer : public UIBaseLayer {
public:
    explicit ActivityVipGrowLayer(std::vector<ItemCount> gifts);  // there is room for two

private:
    void Start() override;

    const std::vector<ItemCount> m_gifts;
};

}  // namespace game
