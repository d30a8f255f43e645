// The older bag. What a press does with a thing is told by game/screens/bag.
//
//     openScreen<MyPropertyLayer>();
#pragma once

#include "game/screens/store/older/ShelvesLayer.h"

namespace game {

class MyPropertyLayer : public ShelvesLayer {
public:
    MyPropertyLayer();

private:
    void Start() override;
    std::vector<GoodsView> goods() override;
    void openOther() override;
};

}  // namespace game
