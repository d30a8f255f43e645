/*
 * Draws a text and keeps the node's size equal to what the text measures. Changes of text, style
 * or area end in fitText(); alignment and shadow leave the size as it was.
 */
#include "engine/ui/Text.h"

#include "engine/draw/Canvas.h"

namespace engine {

Text::Text(std::string_view text, float fontSize, std::string_view face) : text_(text) {
    style_.size = fontSize;
    style_.face = face;
    fitText();
}

void Text::fitText() {
    // Named with its class, since this class's own setSize would take the result for an area to
    // wrap in.
    Node::setSize(measureText(text_, style_));
}

void Text::setText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    fitText();
}

Size Text::lineSize() const {
    TextStyle free = style_;
    free.area = {};
    return measureText(text_, free);
}

void Text::setSize(Size area) {
    style_.area = area;
    fitText();
}

void Text::setStyle(const TextStyle& style) {
    style_ = style;
    fitText();
}

void Text::setAlign(Align align, VAlign valign) {
    style_.align = align;
    style_.valign = valign;
}

void Text::setShadow(Colour colour, Vec2 offset) {
    shadow_ = colour;
    shadowOffset_ = offset;
}

void Text::draw(Canvas& canvas, const Transform& world, Colour colour) {
    if (shadow_.a) {
        Colour shade = shadow_;
        // The shadow fades with the text: 128 under a text at 128 gives 128 * 128 / 255 = 64.
        shade.a = static_cast<std::uint8_t>(shade.a * colour.a / 255);
        TextStyle bare = style_;
        bare.outline = 0;
        drawText(canvas, text_, bare, world * Transform{1, 0, 0, 1, shadowOffset_.x, shadowOffset_.y}, shade);
    }
    drawText(canvas, text_, style_, world, colour);
}

}  // namespace engine
