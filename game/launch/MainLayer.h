// The root of the main scene, below all screens. Where none of them does it, it tells the player that his line is down:
//
//     layer->showReconnectTips();             // for a quarter of a minute; shown already, it goes on counting
//     layer->removeSuccessReconnectTips();    // the line is back
#pragma once

#include "game/launch/BaseScene.h"
#include "game/launch/WithoutEffect.h"

namespace game {

class ReconnectTipsLayer;

class MainLayer : public BaseLayer, public MainLayerWithoutEffect {
public:
    using BaseLayer::BaseLayer;

    void showReconnectTips();
    void removeSuccessReconnectTips();

private:
    bool onBackKeyAction() override { return true; }

    engine::Weak<ReconnectTipsLayer> m_pTips;
};

}  // namespace game
