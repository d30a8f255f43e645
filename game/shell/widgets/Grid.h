// Rows and cells, as many as there is to show.
//
//     std::vector<engine::Own<TaskListViewGrid>> m_rows;                 // a member of the screen
//
//     EnsureGridCount(m_listView, m_rows, int(tasks.size()));
//     for (std::size_t i = 0; i < tasks.size(); ++i) m_rows[i]->SetData(tasks[i]);
//
// In a list they become its items; in any other node the caller also places them.
#pragma once

#include <vector>

#include "engine/scene/Node.h"

namespace game {

// New cells come at the back, surplus ones leave from the front. Those that stay are as they were: fill all of them.
template <class Cell>
void EnsureGridCount(engine::Node* parent, std::vector<engine::Own<Cell>>& cells, int count) {
    const std::size_t wanted = parent && count > 0 ? std::size_t(count) : 0;
    while (cells.size() < wanted) parent->add(cells.emplace_back(engine::make<Cell>()));
    if (cells.size() == wanted) return;
    const auto end = cells.end() - std::ptrdiff_t(wanted);
    for (auto cell = cells.begin(); cell != end; ++cell) (*cell)->removeFromParent();
    cells.erase(cells.begin(), end);
}

}  // namespace game
