// The makers' page where the player registers under his real name.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class RealNameRegisterUILayer : public UIBaseLayer {
public:
    RealNameRegisterUILayer();

private:
    void Start() override;
    bool OnKeyReleased(int code) override;
};

}  // namespace game
