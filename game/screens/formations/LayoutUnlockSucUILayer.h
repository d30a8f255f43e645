// Celebrates a new slot for a formation.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Formations.h"

namespace game {

// All it does stands in the plan given to UIBaseLayer: the timelines to play and a button bound
// straight to Hide. It keeps no state and isn't told which slot was won.
class LayoutUnlockSucUILayer : public UIBaseLayer {
public:
    LayoutUnlockSucUILayer()
        : UIBaseLayer({.type = UI_TYPE_LAYOUT_UNLOCK_SUC, .popUp = true},
                      {.layout = "UI/VipUI/LayoutUnlockLayer.csb",
                       .widgets = {{"Button_ok", &LayoutUnlockSucUILayer::Hide}},
                       .timelines = {{"", "", "once", false},
                                     {"FileNode_1", "EffectCsb/effect_shuxian_green.csb", "once", false},
                                     {"FileNode_2", "EffectCsb/light_loop.csb", "once", false}}}) {}
};

}  // namespace game
