// Pictures that are stretched all but for their margins: plates and buttons of any size from one drawing.
#pragma once

#include <array>

#include "engine/draw/Canvas.h"

namespace engine {

using Margins = std::array<float, 4>;  // left, top, right, bottom, in the picture's pixels

// As `Canvas::picture`, in up to nine pieces. The margins shrink only where there is no room for them.
void drawSlices(Canvas& canvas, const Frame& frame, const Margins& margins, Size size, const Transform& place,
                Colour colour, bool flipX, bool flipY);

}  // namespace engine
