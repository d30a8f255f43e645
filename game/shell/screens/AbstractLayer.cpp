/*
 * Loads the layout when the screen is created and finds the picture that tells a tap inside from
 * one beside.
 */
#include "game/shell/screens/AbstractLayer.h"

#include "engine/scene/Picture.h"
#include "engine/ui/Image.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {

bool AbstractLayer::init() {
    if (!loadLayout()) return false;
    onCreate();
    return true;
}

engine::Node* AbstractLayer::panel() const {
    if (engine::Node* named = Screen::panel()) return named;
    if (engine::Node* image = km::KMHelper::findComponent<engine::Image>(m_pRootNode, 1)) return image;
    return km::KMHelper::findComponent<engine::Picture>(m_pRootNode, 1);
}

bool AbstractLayer::isBeside(engine::Vec2 world) const {
    const engine::Node* picture = panel();
    // Without any picture, every tap counts as beside.
    return !picture || !picture->hit(world);
}

}  // namespace game
