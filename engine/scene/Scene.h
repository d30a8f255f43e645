// Roots and large areas.
#pragma once

#include "engine/scene/Node.h"

namespace engine {

// As large as the stage, standing on its own origin.
class Layer : public Node {
public:
    Layer();
};

// A layer filled with one colour; its anchor is the lower left corner.
class ColourLayer : public Layer {
public:
    explicit ColourLayer(Colour fill);
    ColourLayer(Colour fill, Size size);

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;
};

class Scene : public Node {
public:
    Scene();
    // Called when the whole tree has entered. Layers that the function adds hear their own `onEnterFinished`
    // after it has returned.
    void whenEntered(std::function<void()> call) { entered_ = std::move(call); }

private:
    friend class Stage;
    std::function<void()> entered_;
};

}  // namespace engine
