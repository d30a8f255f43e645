// A line, or an area, that the player writes into. A click opens the keyboard.
//
//     field->setPlaceholder("说点什么");
//     field->setMaxLength(20);
//     send(field->text());
#pragma once

#include <string>

#include "engine/draw/Text.h"
#include "engine/ui/Widget.h"

namespace engine {

class TextField : public Widget {
public:
    enum class Edit { Began, Ended, Inserted, Deleted };

    TextField();
    explicit TextField(const TextField&) = default;

    const std::string& text() const { return text_; }
    void setText(std::string_view text);  // no longer than the maximum
    const std::string& placeholder() const { return placeholder_; }
    void setPlaceholder(std::string_view text) { placeholder_ = text; }
    void setMaxLength(int characters) { maxLength_ = characters; }  // 0: no end
    const TextStyle& style() const { return style_; }
    void setStyle(const TextStyle& style) { style_ = style; }

    void open();   // the keyboard, for this field
    void close();  // puts the keyboard away and drops the focus
    bool editing() const { return *editing_; }
    void onEdit(std::function<void(TextField&, Edit)> edited) { edited_ = std::move(edited); }

    void onLeave() override;
    Own<Node> copy() const override { return make<TextField>(*this); }

protected:
    void clicked() override { open(); }
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;

private:
    void type(std::string_view typed);
    void erase();

    std::string text_, placeholder_;
    TextStyle style_;
    Handler<TextField&, Edit> edited_;
    int maxLength_ = 0;
    Fresh<bool> editing_;
};

}  // namespace engine
