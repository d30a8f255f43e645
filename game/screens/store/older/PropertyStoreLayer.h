// The older store: all that is offered, to look at. A press marks a card; what is wanted is bought in the store of today
// (StoreUILayer.h).
//
//     openScreen<PropertyStoreLayer>();
#pragma once

#include "game/screens/store/older/ShelvesLayer.h"

namespace game {

class PropertyStoreLayer : public ShelvesLayer {
public:
    PropertyStoreLayer();

private:
    void Start() override;
    void OnDestroy() override;
    std::vector<GoodsView> goods() override;
    void openOther() override;
    void Select(std::int32_t item);

    std::int32_t m_selected = 0;  // the item; 0: none
};

}  // namespace game
