// What nodes draw on: a window, or a picture in memory. Both go the same way, so a test sees what a player
// sees.
#pragma once

#include <memory>
#include <span>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/draw/Texture.h"

namespace engine {

class Canvas {
public:
    virtual ~Canvas() = default;

    // World units to pixels; the stage sets it before each frame.
    virtual void setView(Size frame, const Transform& worldToFrame) = 0;
    virtual float scale() const = 0;  // pixels a world unit, for sharp text

    // A frame stretched over the rectangle (0, 0, size) of a node's own space, which `place` maps to the
    // world.
    virtual void picture(const Frame& frame, Size size, const Transform& place, Colour colour,
                         bool flipX = false, bool flipY = false) = 0;
    virtual void fill(Size size, const Transform& place, Colour colour) = 0;
    // Draws only inside a rectangle of the world (and inside the clips before it), until the matching
    // `unclip`.
    virtual void clip(const Rect& world) = 0;
    virtual void unclip() = 0;

    virtual void clear(Colour colour) = 0;
    virtual bool save(const std::string& path) = 0;  // PNG or JPEG, by the ending
};

// A canvas in memory; the stage's window makes its own (engine/window).
std::unique_ptr<Canvas> makePictureCanvas(Size frame);

}  // namespace engine
