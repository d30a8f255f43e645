/*
 * Keeps layers as large as the stage until they are given a size, paints colour layers, and
 * brackets a clip's subtree between clip and unclip.
 */
#include "engine/scene/Scene.h"

#include "engine/draw/Canvas.h"
#include "engine/scene/Stage.h"

namespace engine {

Layer::Layer() {
    standOnOrigin();
    setAnchor({0.5f, 0.5f});
    // Named with its class, as Layer::setSize would clear fillsStage_ and the layer would stop
    // following the stage.
    Node::setSize(stage().size());
}

void Layer::setSize(Size size) {
    fillsStage_ = false;
    Node::setSize(size);
}

ColourLayer::ColourLayer(Colour fill) {
    setAnchor({0, 0});
    setColour(fill);
    setOpacity(fill.a);
}

ColourLayer::ColourLayer(Colour fill, Size size) : ColourLayer(fill) {
    setSize(size);
}

void ColourLayer::draw(Canvas& canvas, const Transform& world, Colour colour) {
    canvas.fill(size(), world, colour);
}

void Clip::drawTree(Canvas& canvas, const Transform& parent, std::uint8_t opacity) {
    if (!visible()) return;
    canvas.clip((parent * toParent()).box({0, 0, size().width, size().height}));
    Node::drawTree(canvas, parent, opacity);
    canvas.unclip();
}

void Scene::onEnterFinished() {
    if (entered_) entered_();
}

}  // namespace engine
