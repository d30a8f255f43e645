/*
 * Draws one frame at the node's size, whole or, once margins are set, in slices. Both ways to
 * create a picture look up the frame first, give null without one, and otherwise go through
 * `show`, which also sets the size.
 */
#include "engine/scene/Picture.h"

#include "engine/draw/Slices.h"

namespace engine {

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

// Overwrites any size set before, so stretch the node after this call. Margins and flips stay and
// hold for the new frame too.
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
    const auto [left, top, right, bottom] = *margins_;
    drawSlices(canvas, *frame_, {left, top, right, bottom}, size(), world, colour, flipX_, flipY_);
}

}  // namespace engine
