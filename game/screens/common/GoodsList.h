// Goods or things in a list, four cards side by side:
//
//     GoodsList m_goods;                               // a member of the screen
//     .widgets = {{"ListView", &m_goods}}              // its plan
//     m_goods.Show(bagGoods());                        // what was scrolled to stays, unless there was nothing
#pragma once

#include <vector>

#include "engine/ui/ListView.h"
#include "game/screens/common/GoodsCell.h"

namespace game {

class GoodsList {
public:
    void setContent(engine::Node* list) { m_list = engine::cast<engine::ListView>(list); }
    void Show(const std::vector<GoodsView>& goods);

private:
    engine::ListView* m_list = nullptr;
    std::vector<engine::Own<GoodsCell>> m_cells;
};

}  // namespace game
