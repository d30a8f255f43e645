// Lettering: measuring, wrapping and drawing text. One measure holds everywhere, with a window and without.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/Texture.h"

namespace engine {

class Canvas;

enum class Align { Left, Centre, Right };
enum class VAlign { Top, Centre, Bottom };

struct TextStyle {
    std::string face{};  // a font file, found through the search paths; any other name means the default face
    float size = 20;
    Size area{};  // a side of 0 fits the text; with a width the text wraps
    Align align = Align::Left;
    VAlign valign = VAlign::Top;
    float outline = 0;
    Colour outlineColour{0, 0, 0, 255};
    bool operator==(const TextStyle&) const = default;
};

// Design units. An empty text has no width and the height of a line.
Size measureText(std::string_view utf8, const TextStyle& style);
// The lines of a wrapped text from the top: which bytes each shows, and where in the rectangle (0, 0, measureText).
struct TextLine {
    std::size_t begin, end;
    Rect place;
};
std::vector<TextLine> linesOf(std::string_view utf8, const TextStyle& style);
// Draws it over the rectangle (0, 0, measureText) of a node's own space: the outline in its colour, then the
// letters in theirs.
void drawText(Canvas& canvas, std::string_view utf8, const TextStyle& style, const Transform& place,
              Colour colour);
// White letters on nothing, to be coloured when drawn; rendered at `scale` pixels a unit, cached. Without the
// outline.
std::shared_ptr<Texture> renderText(std::string_view utf8, const TextStyle& style, float scale);

}  // namespace engine
