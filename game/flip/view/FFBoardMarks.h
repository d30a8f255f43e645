// What the board shows around its pieces: which one is chosen and where it may go, where the last turn ended, and the way
// of the last move.
#pragma once

#include "engine/scene/Node.h"
#include "game/flip/board/CXGameRule.h"

namespace game {

class FFBoardMarks {
public:
    explicit FFBoardMarks(engine::Node& board);

    void select(stBoardPos cell);
    void deselect() { select_->setVisible(false); }

    void showTargets(const CXGameRule& rule, std::span<const stBoardPos> cells);
    void hideTargets() { targets_->removeAllChildren(); }

    void showLimit(stBoardPos cell);  // "not there", for half a second, with its sound

    enum class PutDown { Moved, Fought, Opened };
    void putDown(stBoardPos cell, PutDown how);  // until the next turn
    void liftUp();

    void showWay(const stChessStep& move, const FFPath& path);
    void hideWay() { way_->removeAllChildren(); }

    void clear();

private:
    engine::Own<engine::Node> targets_, way_, putDown_, select_, limit_;
    stBoardPos putDownOn_{};
};

}  // namespace game
