// A hand that taps where the player should, for whoever does something for the first time:
//
//     if (const auto finger = createNewbieFinger()) panel->add(finger, kAbove);    // it taps where the node stands
//     AddNewbieFingerTips(*m_pRootNode, place, textOf("newbie_game_save"), kTag);   // and a slip of paper says why
#pragma once

#include "engine/scene/Node.h"

namespace game {

engine::Own<engine::Node> createNewbieFinger();  // null without its scene file
void AddNewbieFingerTips(engine::Node& parent, engine::Vec2 place, std::string_view text, int tag);

}  // namespace game
