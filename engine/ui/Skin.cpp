/*
 * Keeps either a frame or the name of a missing picture, not both, and draws accordingly: the
 * frame, whole or in slices, or a plate. With neither, size() is empty and nothing is drawn.
 */
#include "engine/ui/Skin.h"

#include "engine/assets/Log.h"
#include "engine/draw/Slices.h"

namespace engine {

void Skin::load(std::string_view name) {
    undrawn_.clear();
    frame_.reset();
    if (name.empty()) return;
    frame_ = sheets().frame(name);
    if (frame_) return;
    warn("Nobody has drawn this picture yet: " + std::string(name));
    undrawn_ = name;
}

Size Skin::size() const {
    constexpr Size kPlate{64, 64};
    return frame_ ? frame_->size() : undrawn_.empty() ? Size{} : kPlate;
}

void Skin::draw(Canvas& canvas, const Transform& place, Size size, Colour colour) const {
    if (!undrawn_.empty()) return canvas.picture(sheets().plate(undrawn_, size), size, place, colour);
    if (!frame_) return;
    if (!margins_) return canvas.picture(*frame_, size, place, colour, flipX_, flipY_);

    drawSlices(canvas, *frame_, *margins_, size, place, colour, flipX_, flipY_);
}

void Skin::drawShare(Canvas& canvas, const Transform& place, Size size, Colour colour, float share) const {
    if (share <= 0) return;
    Skin part = *this;
    // Cuts the copy, so the skin keeps its whole frame. A share of 0.25 of a frame 200 wide shows
    // its first 50 units, unstretched in proportion.
    if (frame_ && !margins_) part.frame_->area.width *= share;
    part.draw(canvas, place, {size.width * share, size.height}, colour);
}

}  // namespace engine
