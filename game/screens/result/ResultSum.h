// The left half of the screen after a game: points won or lost, what made them more, and how far the next rank is.
// The scene file is UI/GameResultUI/Sum.csb.
#pragma once

#include "engine/scene/Node.h"
#include "game/screens/result/GameOutcome.h"
#include "game/settings/player/PlayerOnlineInfo.h"

namespace game {

void showMilitaryChange(engine::Node& root, const GameOutcome& outcome);
// Each once, when the player's profile is there.
void explainBonuses(engine::Node& root, const GameOutcome& outcome, const PlayerOnlineInfo& me);
void showMilitary(engine::Node& root, int score);

}  // namespace game
