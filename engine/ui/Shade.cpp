/*
 * Fills its whole size with one colour, by default black at 158 of 255.
 */
#include "engine/ui/Shade.h"

#include "engine/draw/Canvas.h"

namespace engine {

Shade::Shade() {
    setSize({2500, 2560});
    setColour({0, 0, 0});
    setOpacity(158);
}

void Shade::draw(Canvas& canvas, const Transform& world, Colour colour) {
    canvas.fill(size(), world, colour);
}

}  // namespace engine
