/*
 * Turns the finger's place along the bar into a percentage, and draws the bar, the filled share
 * and the thumb from it. The finger may leave the bar while it slides.
 */
#include "engine/ui/Slider.h"

#include <algorithm>

namespace engine {

Slider::Slider() {
    setTouchable(true);
}

void Slider::setBar(std::string_view picture) {
    bar_.load(picture);
    if (bar_) fit(bar_.size());
}

void Slider::setPercent(float percent) {
    percent_ = std::clamp(percent, 0.f, 100.f);
}

void Slider::onSlide(Slide slide) {
    slide_ = std::move(slide);
}

bool Slider::hit(Vec2 world) const {
    // The thumb sticks out, so its reach counts too: with 40 by 60 on a bar of 300 by 20, the area
    // is 340 by 60. A place without area has no inverse.
    const Transform place = toWorld();
    if (place.area() == 0) return false;
    const Size thumb = thumb_.size();
    const float taller = std::max(thumb.height - size().height, 0.f) / 2;
    return Rect{-thumb.width / 2, -taller, size().width + thumb.width, size().height + 2 * taller}.contains(
        place.inverse()(world));
}

void Slider::feel(TouchPhase phase) {
    const bool held = sliding_;
    sliding_ = phase == TouchPhase::Began || (held && phase == TouchPhase::Moved);
    if (sliding_ && size().width > 0) setPercent(localFrom(touch().at).x / size().width * 100);
    // The handler hears false while sliding and true once at the end.
    if (sliding_ || held) slide_(*this, !sliding_);
    Widget::feel(phase);
}

void Slider::draw(Canvas& canvas, const Transform& world, Colour colour) {
    bar_.draw(canvas, world, size(), colour);
    filled_.drawShare(canvas, world, size(), colour, percent_ / 100);
    const Size thumb = thumb_.size();
    const Vec2 corner{size().width * percent_ / 100 - thumb.width / 2, (size().height - thumb.height) / 2};
    thumb_.draw(canvas, world * Transform{1, 0, 0, 1, corner.x, corner.y}, thumb, colour);
}

}  // namespace engine
