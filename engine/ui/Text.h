// A text on the screen.
//
//     auto title = make<Text>("四国军棋", 28);
//     title->setColour({255, 226, 150});
//
// It is as large as its letters at any moment, also right after `setText`. Given a size of its own, it wraps
// within that area; the area {0, 0} makes it fit again.
#pragma once

#include <string>

#include "engine/draw/Text.h"
#include "engine/ui/Widget.h"

namespace engine {

class Text : public Widget {
public:
    explicit Text(std::string_view text = {}, float fontSize = 20, std::string_view face = {});
    explicit Text(const Text&) = default;

    const std::string& text() const { return text_; }
    virtual void setText(std::string_view text);
    Size lineSize() const;  // as it would be on one line
    void setSize(Size area) override;
    Size givenSize() const override { return style_.area; }

    const TextStyle& style() const { return style_; }  // the face, the letters' size, the area, the outline
    void setStyle(const TextStyle& style);
    void setAlign(Align align, VAlign valign = VAlign::Top);
    void setShadow(Colour colour, Vec2 offset);

    Own<Node> copy() const override { return make<Text>(*this); }

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;

private:
    void fitText();

    std::string text_;
    TextStyle style_;
    Colour shadow_{0, 0, 0, 0};
    Vec2 shadowOffset_;
};

}  // namespace engine
