#include "engine/ui/TextField.h"

#include <algorithm>

#include "engine/assets/Utf8.h"
#include "engine/draw/Canvas.h"
#include "engine/media/Keyboard.h"

namespace engine {
namespace {

int countCharacters(std::string_view text) {
    int count = 0;
    for (; !text.empty(); ++count) takeCharacter(text);
    return count;
}

std::string_view firstCharacters(std::string_view text, int count) {
    std::string_view rest = text;
    while (count-- > 0 && !rest.empty()) takeCharacter(rest);
    return text.substr(0, text.size() - rest.size());
}

}  // namespace

TextField::TextField() {
    setTouchable(true);
}

void TextField::setText(std::string_view text) {
    text_ = maxLength_ > 0 ? firstCharacters(text, maxLength_) : text;
}

// --- writing

void TextField::open() {
    if (*editing_) return;
    keyboard().open(this, {.typed = [this](std::string_view typed) { type(typed); },
                           .erased = [this] { erase(); },
                           .closed =
                               [this] {
                                   *editing_ = false;
                                   edited_(*this, Edit::Ended);
                               }});
    *editing_ = true;
    edited_(*this, Edit::Began);
}

void TextField::close() {
    if (*editing_) keyboard().close();
}

void TextField::onLeave() {
    close();
}

void TextField::type(std::string_view typed) {
    const std::size_t before = text_.size();
    setText(text_ + std::string(typed));
    if (text_.size() != before) edited_(*this, Edit::Inserted);
}

void TextField::erase() {
    if (text_.empty()) return;
    text_ = firstCharacters(text_, countCharacters(text_) - 1);
    edited_(*this, Edit::Deleted);
}

// --- drawing: a low field shows one line, a high one wraps; the end is always in view.

void TextField::draw(Canvas& canvas, const Transform& world, Colour colour) {
    const bool hint = text_.empty() && !*editing_;
    const std::string shown = hint ? placeholder_ : *editing_ ? text_ + "|" : text_;
    if (hint) colour.a /= 2;

    const Size field = size();
    TextStyle style = style_;
    const bool oneLine = field.height < 2 * measureText({}, {.face = style.face, .size = style.size}).height;
    style.area = {oneLine ? 0 : field.width, 0};
    const Size text = measureText(shown, style);
    const float free = field.width - text.width;
    const Vec2 corner{free < 0 ? free : free * static_cast<float>(style.align) / 2,
                      oneLine ? (field.height - text.height) / 2 : std::max(field.height - text.height, 0.f)};

    canvas.clip(world.box({0, 0, field.width, field.height}));
    drawText(canvas, shown, style, world * Transform{1, 0, 0, 1, corner.x, corner.y}, colour);
    canvas.unclip();
}

}  // namespace engine
