#include "engine/ui/Skin.h"

#include "engine/assets/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/scene/Picture.h"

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

    struct Slices : Picture {
        using Picture::draw;
    } slices;
    const auto [left, top, right, bottom] = *margins_;
    slices.show(*frame_);
    slices.setMargins(left, top, right, bottom);
    slices.setFlip(flipX_, flipY_);
    slices.setSize(size);
    slices.draw(canvas, place, colour);
}

void Skin::drawShare(Canvas& canvas, const Transform& place, Size size, Colour colour, float share) const {
    if (share <= 0) return;
    Skin part = *this;
    if (frame_ && !margins_) part.frame_->area.width *= share;
    part.draw(canvas, place, {size.width * share, size.height}, colour);
}

}  // namespace engine
