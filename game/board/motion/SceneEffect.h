// Effects are scene files that play once and are gone:
//
//     playAnimation("UI/GameUI/effect_chizi.csb", board.boardNode(), {.at = target, .z = 1000});
#pragma once

#include <functional>
#include <string_view>

#include "engine/scene/Node.h"

namespace game {

struct EffectPlace {
    engine::Vec2 at;  // in the parent's space
    float scale = 1;
    int z = 0;
    int tag = engine::Node::kNoTag;
    bool loop = false;  // goes on until somebody removes it
};

// Null without the file; nobody hears of the end then.
engine::Node* playAnimation(std::string_view sceneFile, engine::Node& parent, const EffectPlace& place,
                            std::function<void()> atEnd = {});

}  // namespace game
