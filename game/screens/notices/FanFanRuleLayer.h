// The rules of the flip variant, over its table. They pop in, and shrink away.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class FanFanRuleLayer : public UIBaseLayer {
public:
    FanFanRuleLayer();

private:
    void Start() override;
    void OnBtnBg();

    engine::Node* m_panel = nullptr;
    bool m_isClosing = false;
};

}  // namespace game
