// The marks that the scene file lays on the board: rings around pieces, where a piece may go, where the last move
// went. Each has its node, which is shown, moved and hidden here.
#pragma once

#include "game/board/model/ChessLogic.h"
#include "game/board/view/ChessSprite.h"

namespace game {

class BoardMarks {
public:
    explicit BoardMarks(engine::Node& board);

    // The player's own piece, chosen to move or to change places; it is a little larger meanwhile.
    void startChessSelectAction(ChessSprite& piece);
    void stopChessSelectAction() { select_.hide(); }
    // Another player's piece, to be marked.
    void startMarkChessSelectAction(ChessSprite& piece);
    void stopMarkChessSelectAction() { markSelect_.hide(); }
    void forget(const ChessSprite& piece);  // it leaves the board

    void showTargets(const ChessLogic& logic, Tuple from);  // where the piece may go
    void hideTargets();

    void showMoveMark(Tuple cell);  // where the player wants his piece to go
    void hideMoveMark() { move_->setVisible(false); }
    void showLimitMark(Tuple cell);  // "not there", for a second, with its sound

    // Where the last move ended, until it is stopped.
    enum PutDown { Plain, Taken, Levelled };
    void startChessPutDownAction(Tuple cell, PutDown kind);
    void stopChessPutDownAction();

private:
    struct Ring {
        engine::Own<engine::Node> node;
        engine::Weak<ChessSprite> piece{};
        void show(ChessSprite& around);
        void hide();
    };

    engine::Own<engine::Node> board_;
    Ring select_, markSelect_;
    engine::Own<engine::Node> move_, limit_, flash_, flashEnemy_, targets_;
    Tuple putDown_ = {};  // where the last move ended
};

}  // namespace game
