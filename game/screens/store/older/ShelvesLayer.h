// What the older store and the older bag have in common: cards on two shelves, one for things and one for head frames, the
// purses, and a button that leads from one of the two screens to the other.
//
// Nothing opens them today. They stay for who still has a way to them.
#pragma once

#include <optional>

#include "game/screens/common/GoodsList.h"
#include "game/screens/common/Purses.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class ShelvesLayer : public UIBaseLayer {
protected:
    ShelvesLayer(eUIType type, Plan plan)
        : UIBaseLayer({.type = type, .replace = true, .showMask = false}, std::move(plan)) {}
    void Start() override;
    void Refresh();

    virtual std::vector<GoodsView> goods() = 0;  // for both shelves
    virtual void openOther() = 0;

private:
    enum Shelf { Things, HeadFrames };

    km::TabCheckBoxGroup m_tabs{[this](int) { Refresh(); }};
    GoodsList m_goods;
    std::optional<Purses> m_purses;
};

}  // namespace game
