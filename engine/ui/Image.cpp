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

Own<Node> Image::copy() const {
    auto twin = make<Image>();
    copyTo(*twin);
    return twin;
}

void Image::copyTo(Image& other) const {
    Widget::copyTo(other);
    other.skin_ = skin_;
}

}  // namespace engine
