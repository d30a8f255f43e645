// Roots and large areas.
#pragma once

#include <functional>

#include "engine/scene/Node.h"

namespace engine {

// As large as the stage, until it is given a size of its own; standing on its own origin and turning around its middle.
class Layer : public Node {
public:
    Layer();
    explicit Layer(const Layer&) = default;

    void setSize(Size size) override;
    Own<Node> copy() const override { return make<Layer>(*this); }

private:
    friend class Stage;
    bool fillsStage_ = true;
};

// A layer filled with one colour; its anchor is the lower left corner.
class ColourLayer : public Layer {
public:
    explicit ColourLayer(Colour fill);
    ColourLayer(Colour fill, Size size);
    explicit ColourLayer(const ColourLayer&) = default;

    Own<Node> copy() const override { return make<ColourLayer>(*this); }

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;
};

// Shows its children, and lets touches through to them, only inside its own box.
class Clip : public Node {
public:
    Clip() = default;
    explicit Clip(const Clip&) = default;

    Own<Node> copy() const override { return make<Clip>(*this); }

protected:
    void drawTree(Canvas& canvas, const Transform& parent, std::uint8_t opacity) override;
    bool admits(Vec2 world) const override { return hit(world); }
};

class Scene : public Layer {
public:
    // Called when the whole tree has entered. Layers that the function adds hear their own `onEnterFinished`
    // after it has returned.
    void whenEntered(std::function<void()> call) { entered_ = std::move(call); }

    void onEnterFinished() override;

private:
    std::function<void()> entered_;
};

}  // namespace engine
