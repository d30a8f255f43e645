#include "engine/ui/CheckBox.h"

namespace engine {

CheckBox::CheckBox() {
    setTouchable(true);
}

void CheckBox::setBox(std::string_view picture) {
    box_.load(picture);
    if (box_) fit(box_.size());
}

void CheckBox::onChange(Change change) {
    change_ = std::move(change);
}

void CheckBox::clicked() {
    selected_ = !selected_;
    if (const Change call = change_) call(*this, selected_);
}

void CheckBox::draw(Canvas& canvas, const Transform& world, Colour colour) {
    if (!bright()) colour.a /= 2;
    if (showsBox_) box_.draw(canvas, world, size(), colour);
    if (!selected_ || !tick_) return;
    const Size tick = tick_.size();
    const Vec2 corner{(size().width - tick.width) / 2, (size().height - tick.height) / 2};
    tick_.draw(canvas, world * Transform{1, 0, 0, 1, corner.x, corner.y}, tick, colour);
}

Own<Node> CheckBox::copy() const {
    auto twin = make<CheckBox>();
    copyTo(*twin);
    return twin;
}

void CheckBox::copyTo(CheckBox& other) const {
    Widget::copyTo(other);
    other.box_ = box_;
    other.tick_ = tick_;
    other.selected_ = selected_;
    other.showsBox_ = showsBox_;
}

}  // namespace engine
