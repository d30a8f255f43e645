// A present on a page of the activity centre: what the activity's first prize consists of, up to three things.
//
//     ActivityPresent m_present;                                   // a member of the page
//     m_present.Show(NeedChildNode("Sp_bg"), ACTIVITY_COMMENT);    // at its "Node_0" to "Node_2"
#pragma once

#include "game/screens/common/ItemGrid.h"

namespace game {

class ActivityPresent {
public:
    void Show(engine::Node& page, int kind, std::int32_t without = 0);  // without: an item that isn't told of

private:
    std::vector<engine::Own<ItemGrid>> m_cells;
};

}  // namespace game
