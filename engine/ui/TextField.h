// A line, or an area, that the player writes into. A click opens the keyboard and puts the caret there; arrow
// keys move it, and with shift, or a drag, they select.
//
//     field->setPlaceholder("说点什么");
//     field->setMaxLength(20);
//     send(field->text());
//
// The keyboard closes when a finger that was pressed elsewhere lifts: a button beside the field has heard its
// click by then. While a phone's keyboard would cover the field, the stage is raised.
#pragma once

#include <string>

#include "engine/draw/Text.h"
#include "engine/media/Keyboard.h"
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
    void update(float seconds) override;
    Own<Node> copy() const override { return make<TextField>(*this); }

protected:
    void feel(TouchPhase phase) override;
    void clicked() override { open(); }
    void draw(Canvas& canvas, const Transform& world, Colour colour) override;

private:
    struct Page;  // what stands in the field at a moment, and where
    struct Range {
        std::size_t begin, end;  // bytes
        std::size_t length() const { return end - begin; }
    };

    void type(std::string_view typed);
    void compose(std::string_view letters);
    void erase();
    void move(CaretStep step, bool selects);
    void dropSelected();
    void ended();
    void tell(Edit edit);

    Range selected() const;
    bool oneLine() const;
    Page page();
    std::size_t offsetAt(const Page& page, Vec2 point) const;

    std::string text_, placeholder_;
    Fresh<std::string> composed_;
    TextStyle style_;
    Handler<TextField&, Edit> edited_;
    int maxLength_ = 0;
    Fresh<bool> editing_;
    bool pressedElsewhere_ = false;
    std::size_t caret_ = 0, anchor_ = 0;  // bytes; what lies between the two is selected
    Vec2 corner_;      // of a text that is larger than the field, which shows the caret's part
    float blink_ = 0;  // seconds since the caret last moved
};

}  // namespace engine
