/*
 * Picks a picture for the button's state, dims the normal one where the state has none of its own,
 * and lays the title centred over it at the same light.
 */
#include "engine/ui/Button.h"

#include "engine/draw/Canvas.h"

namespace engine {
namespace {

Colour darker(Colour colour, int percent) {
    // Whole numbers, rounded down: 200 at 85 percent is 170.
    const auto dim = [&](std::uint8_t part) { return static_cast<std::uint8_t>(part * percent / 100); };
    return {dim(colour.r), dim(colour.g), dim(colour.b), colour.a};
}

}  // namespace

Button::Button() {
    setTouchable(true);
    setPressScale(0.95f);
}

void Button::setPictures(std::string_view normal, std::string_view pressed, std::string_view disabled) {
    setNormal(normal);
    setPressed(pressed);
    setDisabled(disabled);
}

void Button::setNormal(std::string_view picture) {
    normal_.load(picture);
    // Without a picture the button keeps its size.
    if (normal_) fit(normal_.size());
}

void Button::setMargins(float left, float top, float right, float bottom) {
    for (Skin* skin : {&normal_, &pressed_, &disabled_}) skin->setMargins(left, top, right, bottom);
}

void Button::draw(Canvas& canvas, const Transform& world, Colour colour) {
    const Skin& own = !bright() ? disabled_ : pressed() ? pressed_ : normal_;
    // A picture made for the state stays at 100; the normal one in its place is shown at 85 while
    // pressed and 55 while disabled.
    const int light = own || (bright() && !pressed()) ? 100 : bright() ? 85 : 55;
    (own ? own : normal_).draw(canvas, world, size(), darker(colour, light));

    if (title_.empty()) return;
    const Size text = measureText(title_, titleStyle_);
    const Vec2 corner{(size().width - text.width) / 2, (size().height - text.height) / 2};
    Colour letters = darker(titleColour_, light);
    // The title fades with the button: 128 under 128 gives 64.
    letters.a = static_cast<std::uint8_t>(letters.a * colour.a / 255);
    drawText(canvas, title_, titleStyle_, world * Transform{1, 0, 0, 1, corner.x, corner.y}, letters);
}

}  // namespace engine
