#include "engine/draw/Slices.h"

namespace engine {
namespace {

struct Span {
    float from, length;
};

// Cuts a side into margin, middle and margin. The margins shrink where there is no room for them.
std::array<Span, 3> cut(float side, float first, float last) {
    const float room = first + last > side ? side / (first + last) : 1;
    first *= room;
    last *= room;
    return {{{0, first}, {first, side - first - last}, {side - last, last}}};
}

}  // namespace

void drawSlices(Canvas& canvas, const Frame& frame, const Margins& margins, Size size, const Transform& place,
                Colour colour, bool flipX, bool flipY) {
    // Rows run from the top, as pictures do; the node's space runs from the bottom.
    const auto [left, top, right, bottom] = margins;
    const Rect from = frame.area;
    const auto fromColumns = cut(from.width, left, right), fromRows = cut(from.height, top, bottom);
    const auto toColumns = cut(size.width, left, right), toRows = cut(size.height, top, bottom);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const Span fromX = fromColumns[column], fromY = fromRows[row], toX = toColumns[column],
                       toY = toRows[row];
            if (toX.length <= 0 || toY.length <= 0) continue;
            const Frame piece{frame.texture,
                              {from.x + fromX.from, from.y + fromY.from, fromX.length, fromY.length}};
            const Vec2 at{flipX ? size.width - toX.from - toX.length : toX.from,
                          flipY ? toY.from : size.height - toY.from - toY.length};
            canvas.picture(piece, {toX.length, toY.length}, place * Transform{1, 0, 0, 1, at.x, at.y}, colour,
                           flipX, flipY);
        }
    }
}

}  // namespace engine
