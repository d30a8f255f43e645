// A stored game, played once from its beginning, so that any step of it can be shown at once.
//
//     const std::vector<ChessLogic> boards = playThrough(game);
//     boards[k]           // before step k, and after step k - 1; as the player saw it who stored the game
//
// Where the game's record says what can't be, they end early.
#pragma once

#include "game/board/model/ChessLogic.h"
#include "game/models/replays/ReviewFileOneGame.h"

namespace game {

std::vector<ChessLogic> playThrough(const ReviewFileOneGame& game);

}  // namespace game
