// The right half of the screen after a game: a row for each player, with what the game has brought him, and what he does
// now. The scene file of a row is UI/GameResultUI/Player.csb.
#pragma once

#include "engine/scene/Node.h"
#include "game/screens/result/GameOutcome.h"
#include "game/settings/player/PlayerOnlineInfo.h"

namespace game {

void showDataChange(engine::Node& root, const GameOutcome& outcome);  // again, when a profile has come

enum class Wish { PlayAgain, Leave };
void showWish(engine::Node& root, int seat, Wish wish);

// The score by which a player has his rank. The flip variant has one of its own.
int militaryScore(const PlayerOnlineInfo& player, bool isFlipVariant);

}  // namespace game
