// What a tap means while the game is on. In my turn it chooses one of my pieces, or asks the server to move the
// chosen one; in another's turn it offers marks for a piece that lies face-down.
#pragma once

#include "engine/base/Ref.h"
#include "game/board/model/Chess.h"

namespace game {

class NewChessBoardLayer;
class ChessSprite;

class PlayTouch {
public:
    explicit PlayTouch(NewChessBoardLayer& board) : board_(board) {}

    void doTouchMove(Tuple cell);
    // The board has moved under a quick finger, which lies on one cell now and would have lain on another before.
    Tuple meant(Tuple now, Tuple before) const;
    void select(Tuple cell);      // my piece there is chosen
    void offerMarks(Tuple cell);  // for another player's piece that lies there face-down
    void hidePreSelectEffect();   // nothing is chosen any more
    void removeMyHint();          // nor is any piece being marked

    Tuple curSelectPos = {};   // the last tap
    Tuple lastSelectPos = {};  // the piece that is chosen

private:
    void choose(Tuple cell);
    void move(Tuple to);

    NewChessBoardLayer& board_;
};

}  // namespace game
