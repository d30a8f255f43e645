// Enlarges the board where the player touches it, and lets him drag it. A table has one for as long as it lives, and each
// new board joins it by itself:
//
//     ZoomHandler zoom_;                                                 // a member of the table
//     BoardZoom& zoom() override { return zoom_; }
//
//     zoom_.setZoomEnable(myTurn);
//     zoom_.setCanMove(myTurn);
//     zoom_.ExpandChessBoard(false);                                     // small again, at once
//
// A tap beside the enlarged board makes it small again, slowly: see NewChessBoardLayer. So does choosing a piece that may go
// to where the enlarged board isn't seen.
#pragma once

#include "engine/scene/Touch.h"
#include "game/board/view/BoardTable.h"

namespace game {

class ZoomHandler final : public BoardZoom {
public:
    ~ZoomHandler() override { leave(); }

    void registNode(NewChessBoardLayer& board) override;
    void setZoomEnable(bool on) override;  // on tablets it stays off
    void setCanMove(bool on) override { canMove_ = on; }
    bool getCanMove() const override { return canMove_; }
    void choose(Tuple piece) override;
    void setIsBig(bool big) override { isBig_ = big; }
    bool getIsBig() const override { return isBig_; }
    void ExpandChessBoard(bool big);

private:
    bool touched(engine::Vec2 world);
    bool helps(Tuple cell, engine::Vec2 place) const;
    void enlarge(engine::Vec2 place);
    void drag(engine::Vec2 way);
    void leave();

    engine::Weak<NewChessBoardLayer> board_;
    engine::Own<engine::TouchListener> listener_;
    bool isBig_ = false, zoomEnable_ = false, canMove_ = false;
};

}  // namespace game
