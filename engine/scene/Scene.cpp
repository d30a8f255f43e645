#include "engine/scene/Scene.h"

#include "engine/draw/Canvas.h"
#include "engine/scene/Stage.h"

namespace engine {

Layer::Layer() {
    standOnOrigin();
    setAnchor({0.5f, 0.5f});
    setSize(stage().size());
}

ColourLayer::ColourLayer(Colour fill) : ColourLayer(fill, stage().size()) {}

ColourLayer::ColourLayer(Colour fill, Size size) {
    setAnchor({0, 0});
    setSize(size);
    setColour(fill);
    setOpacity(fill.a);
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

Scene::Scene() {
    standOnOrigin();
    setAnchor({0.5f, 0.5f});
    setSize(stage().size());
}

void Scene::onEnterFinished() {
    if (entered_) entered_();
}

}  // namespace engine
