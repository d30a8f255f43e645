// What is read along the upper edge of the table: the room, the steps, the time, and how good the line is.
//
//     TableBar bar(table);              // its scene
//     bar.showPing(45);                 // green, "45ms"
#pragma once

#include <optional>
#include <string_view>

#include "engine/scene/Node.h"

namespace game {

class TableBar {
public:
    TableBar() = default;
    explicit TableBar(engine::Node* table) : table_(table) {}

    void showRoom(std::string_view name);
    void showSteps(std::optional<int> steps);
    void showTime();  // now
    void showPing(int milliseconds);

private:
    engine::Own<engine::Node> table_;
};

}  // namespace game
