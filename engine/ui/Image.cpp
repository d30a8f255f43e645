/*
 * Draws one picture stretched to the widget's size; the size is fitted to a new picture only if
 * the skin holds one after loading.
 */
#include "engine/ui/Image.h"

namespace engine {

Image::Image(std::string_view picture) {
    load(picture);
}

void Image::load(std::string_view picture) {
    skin_.load(picture);
    if (skin_) fit(skin_.size());
}

void Image::fitPicture() {
    forgetOwnSize();
    fit(skin_.size());
}

void Image::draw(Canvas& canvas, const Transform& world, Colour colour) {
    skin_.draw(canvas, world, size(), colour);
}

}  // namespace engine
