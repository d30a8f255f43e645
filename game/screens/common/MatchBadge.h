// How far a player has come in the ranked matches: the badge of his rank, its name, and around it his stars; the two
// highest ranks only count them. It lies in the scene file "UI/MatchUI/DuanWei.csb":
//
//     showMatchBadge(FindChildNode("DuanWei"), {.rank = 3, .stars = 2});
//     showMatchBadge(FindChildNode("DuanWei"), {.rank = 3, .stars = 3}, StarChange::Won);     // the third one flies in
#pragma once

#include "engine/scene/Node.h"
#include "game/models/MatchModel.h"

namespace game {

enum class StarChange { None, Won, Lost };

void showMatchBadge(engine::Node* badge, MatchStand stand, StarChange change = StarChange::None);

}  // namespace game
