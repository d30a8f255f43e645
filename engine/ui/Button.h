// A button with a picture for each of its states, and a title.
//
//     button->setPictures("AtlasCommon/btn.png", "AtlasCommon/btn_down.png");
//     button->setTitle("确定");
//
// Where a state has no picture of its own, it shows the normal one, darker.
#pragma once

#include <string>

#include "engine/draw/Text.h"
#include "engine/ui/Skin.h"
#include "engine/ui/Widget.h"

namespace engine {

class Button : public Widget {
public:
    Button();
    explicit Button(const Button&) = default;

    // An empty name means no picture.
    void setPictures(std::string_view normal, std::string_view pressed = {}, std::string_view disabled = {});
    void setNormal(std::string_view picture);
    void setPressed(std::string_view picture) { pressed_.load(picture); }
    void setDisabled(std::string_view picture) { disabled_.load(picture); }
    void setMargins(float left, float top, float right, float bottom);  // nine-slice

    const std::string& title() const { return title_; }
    void setTitle(std::string_view title) { title_ = title; }
    const TextStyle& style() const { return titleStyle_; }  // of the title
    void setStyle(const TextStyle& style) { titleStyle_ = style; }
    void setTitleColour(Colour colour) { titleColour_ = colour; }
    Own<Node> copy() const override { return make<Button>(*this); }

protected:
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;

private:
    Skin normal_, pressed_, disabled_;
    std::string title_;
    TextStyle titleStyle_;
    Colour titleColour_;
};

}  // namespace engine
