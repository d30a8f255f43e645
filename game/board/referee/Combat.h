// Who survives when one piece attacks another: the table that every fight is decided by.
#pragma once

#include "game/board/model/MoveResult.h"

namespace game {

// The attacker is a piece that can move; anything else attacks nobody (MOVE_PLAIN).
MOVE_TYPE fight(CHESS_TYPE attacker, CHESS_TYPE defender);

}  // namespace game
