// Rows and cells, as many as there is to show.
//
//     std::vector<engine::Own<TaskListViewGrid>> m_rows;                 // a member of the screen
//
//     EnsureGridCount(m_listView, m_rows, int(tasks.size()));
//     for (std::size_t i = 0; i < tasks.size(); ++i) m_rows[i]->SetData(tasks[i]);
//
// In a list they become its items; in any other node the caller also places them. Cells that are smaller than their list is
// wide can stand side by side:
//
//     EnsureGridRows(m_listView, m_goods, int(goods.size()), 4);
#pragma once

#include <vector>

#include "engine/ui/ListView.h"
#include "engine/ui/Panel.h"

namespace game {

// New cells come at the back, surplus ones leave from the front. Those that stay are as they were: fill all of them. Where
// the scene file lacks their parent they can be filled all the same, and nobody sees them.
template <class Cell>
void EnsureGridCount(engine::Node* parent, std::vector<engine::Own<Cell>>& cells, int count) {
    const std::size_t wanted = count > 0 ? std::size_t(count) : 0;
    while (cells.size() < wanted) {
        cells.push_back(engine::make<Cell>());
        if (parent) parent->add(cells.back());
    }
    if (cells.size() == wanted) return;
    const auto end = cells.end() - std::ptrdiff_t(wanted);
    for (auto cell = cells.begin(); cell != end; ++cell) (*cell)->removeFromParent();
    cells.erase(cells.begin(), end);
}

// Rows of so many cells, `gap` apart. Cells come and go at the end, so each keeps its place.
template <class Cell>
void EnsureGridRows(engine::ListView* list, std::vector<engine::Own<Cell>>& cells, int count, int perRow,
                    float gap) {
    using engine::Flow;
    const int wanted = list && count > 0 ? count : 0;
    for (; int(cells.size()) > wanted; cells.pop_back()) cells.back()->removeFromParent();
    while (list && list->count() * perRow >= wanted + perRow) list->removeLast();
    while (int(cells.size()) < wanted) {
        const auto cell = engine::make<Cell>();
        if (int(cells.size()) % perRow == 0) {
            const auto row = engine::make<engine::Panel>(engine::Size{list->size().width, cell->size().height});
            row->setFlow(Flow{.way = Flow::Way::Across, .gap = gap});
            list->add(row);
        }
        list->item(list->count() - 1)->add(cell);
        cells.push_back(cell);
    }
}

}  // namespace game
