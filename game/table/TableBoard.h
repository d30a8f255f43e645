// The board that lies on the table, a new one for each game, and the pieces on it:
//
//     TableBoard board(table);
//     view.InitUI(board.renew(), room);       // my formation, to be changed by touch
//     board.begin();                          // everybody's pieces, the others' face-down
//     board.lay(context);                     // the server's whole position in their place
//     SwitchTurnAfter(board.move(result));    // it takes that long until the move has been seen
//
// `ChessLogic` knows the pieces; here they get and lose their sprites along with it.
#pragma once

#include <functional>

#include "game/board/messages/GameEvents.h"
#include "game/board/motion/MoveAnimation.h"
#include "game/board/view/NewChessBoardLayer.h"

namespace game {

class TableBoard {
public:
    explicit TableBoard(BoardTable& table) : table_(table) {}

    NewChessBoardLayer& renew();
    NewChessBoardLayer& layer() const { return *board_; }

    void layMine();  // my formation, as it is now
    void changeMine();  // another one, which turns over line by line
    void begin();
    void turnOver();  // they show themselves, line by line
    void lay(const GAME_CONTEXT_DATA& position);
    void lay(const SHOW_SIDE_CHESS& pieces);
    void lay(const SIGN_CONTEXT_DATA& signs);
    void SignChessAt(Tuple cell);  // shows the player's mark there, or that there is none
    void layFaceDown(int seat);
    void takeAway(int seat);  // with a shine, where pieces are known

    float move(const MOVE_RESULT& result);  // seconds until it has been seen
    void hurry() { moves_->hurry(); }       // the running move happens at once
    float timeOfMove() const { return moves_->getMoveAnimationGap(); }
    // His flag is waved over his arm, if the last move took it.
    void waveFlagOf(SIDE side) { moves_->getFlagAnimation(side); }
    bool hasLostFlag(SIDE side) const { return moves_->hasTakenFlagOf(side); }
    void lowerFlags();

private:
    void show(int seat);

    BoardTable& table_;
    engine::Own<NewChessBoardLayer> board_;
    engine::Own<MoveAnimation> moves_;
};

}  // namespace game
