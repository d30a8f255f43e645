// What is seen and heard around a fight, beyond the pieces themselves. Each draws on the board, or beside the head
// of the player whom it concerns, and goes by itself. What a scene file is missing for isn't shown.
//
// A replay, which is a board without a table, has no heads and so nothing beside them.
#pragma once

#include "game/board/view/NewChessBoardLayer.h"

namespace game {

void playMoveEffect(NewChessBoardLayer& board, Tuple cell, MOVE_TYPE type);

// The side has taken several pieces in a row.
void MulitiKillAction(NewChessBoardLayer& board, SIDE side, int kills);

// A commander has fallen: everybody learns where that player's flag is.
void flipAnimation(NewChessBoardLayer& board, Tuple flag);
void showFlagChess(NewChessBoardLayer& board, Tuple flag);  // without ceremony

// A flag was taken: it is waved over the loser's arm for so many seconds.
float getFlagAnimation(NewChessBoardLayer& board, SIDE loser);
void ClearFlagAnimation(NewChessBoardLayer& board);

// The middle of the arm on which the cell lies; no cell for the square between the arms.
Tuple GetCenterMapIndex(Tuple cell);

}  // namespace game
