// The tutorial of the flip variant begins: who knows the game already takes his reward at once.
//
//     openScreen(ways::FlipTutorial);       // FFNewbieModel.h knows when
#pragma once

#include "game/playing/Playing.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class FFNewbieWelcomeUILayer : public UIBaseLayer {
public:
    FFNewbieWelcomeUILayer();

private:
    void Start() override;
    void begin(int step);

    const Playing m_upright{Play::FlipVariant};
};

}  // namespace game
