// A picture that a widget draws as its own: loaded by name, stretched over any size.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "engine/draw/Texture.h"

namespace engine {

class Canvas;

class Skin {
public:
    // A sheet's frame or a file. An empty name means no picture; for one that nobody has drawn yet stands a
    // plain plate in a colour of its own.
    void load(std::string_view name);
    explicit operator bool() const { return frame_ || !undrawn_.empty(); }
    Size size() const;
    // Nine-slice: the margins keep their size.
    void setMargins(float left, float top, float right, float bottom) {
        margins_ = {left, top, right, bottom};
    }
    void setFlip(bool x, bool y) { flipX_ = x, flipY_ = y; }

    void draw(Canvas& canvas, const Transform& place, Size size, Colour colour) const;
    // Only the part from the left edge to `share`; with margins the whole picture, narrower.
    void drawShare(Canvas& canvas, const Transform& place, Size size, Colour colour, float share) const;

private:
    std::optional<Frame> frame_;
    std::string undrawn_;  // the name of a picture that is missing
    std::optional<std::array<float, 4>> margins_;
    bool flipX_ = false, flipY_ = false;
};

}  // namespace engine
