// Celebrates a new VIP level, and what it brings. A touch anywhere closes it.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class VipBeingUILayer : public UIBaseLayer {
public:
    explicit VipBeingUILayer(int level);

private:
    void Start() override;
    void ShowNumber();
    void OnTouchEnded(const engine::Touch&) override { Hide(); }

    const int m_level;
};

}  // namespace game
