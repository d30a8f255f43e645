// The formation under the player's finger, before the game: a tap picks a piece, the next one changes its place
// with another's. ChessLogic's records and its `m_layout` follow.
#pragma once

#include "engine/base/Ref.h"
#include "game/board/model/Chess.h"

namespace game {

class NewChessBoardLayer;
class ChessSprite;

class LayoutTouch {
public:
    explicit LayoutTouch(NewChessBoardLayer& board) : board_(board) {}

    void doTouchLayout(Tuple cell);
    bool isPicking() const { return bool(picked_); }
    void clearChessSelectForLayout();
    void exchangeChessForLayout(ChessSprite& first, ChessSprite& second);

private:
    NewChessBoardLayer& board_;
    engine::Weak<ChessSprite> picked_;
};

}  // namespace game
