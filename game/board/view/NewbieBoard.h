// The tutorial's hand on the board: it zooms, dims, points, and taps in the player's place.
//
//     NewbieBoard guide(*table.getChessBoard());
//     guide.ShowNewbieMask(NewbieBoard::Mask::Over);
//     board.SwitchChessZOrder({8, 11}, true);         // but this piece stays bright
#pragma once

#include "game/board/view/NewChessBoardLayer.h"

namespace game {

class NewbieBoard {
public:
    explicit NewbieBoard(NewChessBoardLayer& board) : board_(board) {}

    void ScaleBoardBig();
    void ScaleBoardSmall();

    void ShowNewbieTips(bool show);  // a panel that comes in by itself
    enum class Mask { Hidden, Under, Over };
    void ShowNewbieMask(Mask mask);  // darkness under the board, or over all that isn't raised

    void SelectChessForNewBie();  // two pieces of the formation change places, in two steps
    void LayoutForNewBie();
    void SelectChessForNewBie2(Tuple cell);  // another player's piece is to be marked
    void SelectChessForNewBie3(Tuple cell);  // one of mine is chosen to move

private:
    NewChessBoardLayer& board_;
};

}  // namespace game
