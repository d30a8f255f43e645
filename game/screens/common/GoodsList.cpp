/*
 * Keeps one card for each of the goods and fills them all anew on every Show().
 */
#include "game/screens/common/GoodsList.h"

#include "game/shell/widgets/Grid.h"

namespace game {

void GoodsList::Show(const std::vector<GoodsView>& goods) {
    constexpr int kPerRow = 4;
    constexpr float kGap = 10;
    // Asked before EnsureGridRows(), which fills m_cells; afterwards a first filling couldn't be
    // told from a later one.
    const bool isNew = m_cells.empty();
    EnsureGridRows(m_list, m_cells, int(goods.size()), kPerRow, kGap);
    if (isNew && m_list) m_list->jumpToTop();
    for (std::size_t i = 0; i < m_cells.size(); ++i) m_cells[i]->SetData(goods[i]);
}

}  // namespace game
