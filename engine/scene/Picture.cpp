#include "engine/scene/Picture.h"

#include <algorithm>
#include <array>

#include "engine/draw/Canvas.h"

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

Picture::Picture() {
    setAnchor({0.5f, 0.5f});
}

Own<Picture> Picture::create(std::string_view frameOrFile) {
    const auto frame = sheets().frame(frameOrFile);
    if (!frame) return nullptr;
    auto picture = make<Picture>();
    picture->show(*frame);
    return picture;
}

Own<Picture> Picture::create(std::string_view file, Rect area) {
    const auto frame = sheets().file(file, area);
    if (!frame) return nullptr;
    auto picture = make<Picture>();
    picture->show(*frame);
    return picture;
}

bool Picture::show(std::string_view frameOrFile) {
    const auto frame = sheets().frame(frameOrFile);
    if (frame) show(*frame);
    return frame.has_value();
}

void Picture::show(const Frame& frame) {
    frame_ = frame;
    setSize(frame.size());
}

void Picture::setMargins(float left, float top, float right, float bottom) {
    margins_ = {left, top, right, bottom};
}

void Picture::draw(Canvas& canvas, const Transform& world, Colour colour) {
    if (!frame_) return;
    if (!margins_) return canvas.picture(*frame_, size(), world, colour, flipX_, flipY_);

    // Rows run from the top, as pictures do; the node's space runs from the bottom.
    const auto [left, top, right, bottom] = *margins_;
    const auto from = frame_->area;
    const auto fromColumns = cut(from.width, left, right), fromRows = cut(from.height, top, bottom);
    const auto toColumns = cut(size().width, left, right), toRows = cut(size().height, top, bottom);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const Span fromX = fromColumns[column], fromY = fromRows[row], toX = toColumns[column],
                       toY = toRows[row];
            if (toX.length <= 0 || toY.length <= 0) continue;
            const Frame piece{frame_->texture,
                              {from.x + fromX.from, from.y + fromY.from, fromX.length, fromY.length}};
            const Vec2 at{flipX_ ? size().width - toX.from - toX.length : toX.from,
                          flipY_ ? toY.from : size().height - toY.from - toY.length};
            canvas.picture(piece, {toX.length, toY.length}, world * Transform{1, 0, 0, 1, at.x, at.y}, colour,
                           flipX_, flipY_);
        }
    }
}

Own<Node> Picture::copy() const {
    auto twin = make<Picture>();
    copyTo(*twin);
    return twin;
}

void Picture::copyTo(Picture& other) const {
    Node::copyTo(other);
    other.frame_ = frame_;
    other.margins_ = margins_;
    other.flipX_ = flipX_;
    other.flipY_ = flipY_;
}

}  // namespace engine
