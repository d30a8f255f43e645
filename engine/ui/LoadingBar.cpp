/*
 * Draws a share of its picture: setPercent keeps the value within 0 and 100, so 40 reaches the
 * skin as 0.4.
 */
#include "engine/ui/LoadingBar.h"

#include <algorithm>

namespace engine {

LoadingBar::LoadingBar() = default;

void LoadingBar::load(std::string_view picture) {
    skin_.load(picture);
    if (skin_) fit(skin_.size());
}

void LoadingBar::setPercent(float percent) {
    percent_ = std::clamp(percent, 0.f, 100.f);
}

void LoadingBar::draw(Canvas& canvas, const Transform& world, Colour colour) {
    skin_.drawShare(canvas, world, size(), colour, percent_ / 100);
}

}  // namespace engine
