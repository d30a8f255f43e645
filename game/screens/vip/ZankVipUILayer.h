// Membership of the messaging service Zank: what members get here, and the buttons that sell it. Only those are shown that
// fit what the player is already.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class ZankVipUILayer : public UIBaseLayer {
public:
    ZankVipUILayer();

private:
    void Start() override;
    void CheckZankVip();
};

}  // namespace game
