// What helps a VIP to his next level sooner. Nothing leads here yet.
#pragma once

#include "game/screens/common/ItemGrid.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class VipFastGrowUILayer : public UIBaseLayer {
public:
    VipFastGrowUILayer();

private:
    void Start() override;
};

}  // namespace game
