// The piece tracker at the table: a column for each kind of piece, and a dot for each that the player has counted. Those
// of the left opponent rise from the names, those of the right one hang below.
#pragma once

#include "engine/scene/Node.h"

namespace game {

class RecordChessPanel {
public:
    RecordChessPanel() = default;
    explicit RecordChessPanel(engine::Node* table);  // the tree that it is part of

    void show(int chosen);  // anew, with a frame around the kind that is being counted; 0: none

private:
    engine::Node* panel_ = nullptr;
    engine::Node* dots_ = nullptr;
};

}  // namespace game
