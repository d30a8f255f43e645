// Nodes in a row: how a panel or a list places what lies in it.
#pragma once

#include <span>

#include "engine/scene/Node.h"

namespace engine {

struct Flow {
    enum class Way { Down, Across };         // from the top, from the left
    enum class Side { Start, Middle, End };  // left, middle, right; across: top, middle, bottom

    Way way = Way::Down;
    float gap = 0;
    Side side = Side::Start;

    // Places the nodes in their order. Gives back the length of the row.
    float place(std::span<const Own<Node>> nodes, Size room) const;
    float length(std::span<const Own<Node>> nodes) const;
};

}  // namespace engine
