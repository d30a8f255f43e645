/*
 * Turns the root of a scene by 270 degrees about its middle and gives it the frame's sides
 * swapped, again at each frame-changed notice.
 */
#include "game/shell/widgets/Upright.h"

#include "engine/scene/Stage.h"

namespace game {

void standUpright(engine::Node* root) {
    if (!root) return;
    const auto fit = [root] {
        const engine::Size frame = engine::stage().size();
        root->setSize({frame.height, frame.width});
        root->setPosition({frame.width / 2, frame.height / 2});
    };
    root->setAnchor({0.5f, 0.5f});
    root->setRotation(270);
    fit();
    engine::notices().observe(root, engine::kFrameChanged, fit);
}

}  // namespace game
