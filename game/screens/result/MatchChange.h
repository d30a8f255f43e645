// What a ranked match has done to the player's rank: he sees the old one, and two seconds later the star that he has won
// or lost, and the rank to which that has led him.
#pragma once

#include "game/screens/result/GameOutcome.h"

namespace engine {
class Node;
}

namespace game {

void showMatchChange(engine::Node& root, const GameOutcome& outcome);

}  // namespace game
