// The pieces of a whole seat come and go with a little show.
#pragma once

#include "game/board/view/NewChessBoardLayer.h"

namespace game {

// The seat's pieces, as ChessLogic has laid them, turn over line by line from the back of the arm.
void initChessSpriteForStart(NewChessBoardLayer& board, int seat, float delay = 0);

// The piece with this number leaves the board: a known one with a shine, a face-down one at once. ChessLogic's
// record stays as it is.
void updateChessSprite(NewChessBoardLayer& board, int index);

}  // namespace game
