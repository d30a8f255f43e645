// Stands where the player will log in: a table with a list of rooms, and pieces that move by themselves.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace app {

class DemoUILayer : public game::UIBaseLayer {
public:
    DemoUILayer();

private:
    void Start() override;
    void OnAdjustUIForLowScreenRatio() override;
    void OnBtnStartClick();
    void Tell(std::string_view text);
};

}  // namespace app
