/*
 * Loads a scene's nodes and its timeline, hangs them under the parent and plays from frame 0. A
 * looping effect returns before the end handler is set, so its atEnd is dropped.
 */
#include "game/board/motion/SceneEffect.h"

#include "engine/scene/Reel.h"
#include "engine/ui/Layouts.h"

namespace game {

engine::Node* playAnimation(std::string_view sceneFile, engine::Node& parent, const EffectPlace& place,
                            std::function<void()> atEnd) {
    const engine::Own<engine::Node> node = engine::loadLayout(sceneFile);
    const engine::Own<engine::Reel> reel = engine::Reel::load(sceneFile);
    if (!node || !reel) return nullptr;
    node->setPosition(place.at);
    node->setScale(place.scale);
    parent.add(node, place.z, place.tag);
    node->run(reel);
    reel->playFrom(0, place.loop);
    if (place.loop) return node.get();
    reel->onEnd([effect = node.get(), atEnd = std::move(atEnd)] {
        // The effect is detached first, so atEnd may remove the parent as well.
        effect->removeFromParent();
        if (atEnd) atEnd();
    });
    return node.get();
}

}  // namespace game
