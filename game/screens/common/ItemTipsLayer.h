// The bubble that tells what an item is, while a finger rests on it. Whoever shows an item lets it follow the finger:
//
//     .widgets = {{"ImageIcon", [this](engine::Widget& icon, engine::TouchPhase phase) {
//                      ItemTipsLayer::Follow(icon, phase, m_tip);
//                  }}}
//
// It takes no touches, and lies within the screen wherever the item is.
#pragma once

#include "engine/scene/Touch.h"
#include "engine/ui/Widget.h"
#include "game/shell/screens/Items.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class ItemTipsLayer : public UIBaseLayer {
public:
    static void Follow(engine::Widget& item, engine::TouchPhase phase, ItemTip tip);

    explicit ItemTipsLayer(const ItemTip& tip);

private:
    void Start() override;
    void StandInside();

    ItemTip m_tip;
    engine::Node *m_bubble = nullptr, *m_txtName = nullptr, *m_txtTime = nullptr, *m_txtDesc = nullptr;
};

}  // namespace game
