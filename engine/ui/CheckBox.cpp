/*
 * Keeps one selected flag, from which draw() and showTab() derive what is seen; clicked() alone
 * tells the handler, while setSelected() just updates the view.
 */
#include "engine/ui/CheckBox.h"

#include "engine/scene/Picture.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {

template <class Kind>
Kind* first(const Node& node) {
    // Depth first: a child's whole subtree is searched before its next sibling.
    for (auto& child : node.children()) {
        if (auto* found = cast<Kind>(child)) return found;
        if (auto* found = first<Kind>(*child)) return found;
    }
    return nullptr;
}

}  // namespace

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

void CheckBox::setMargins(float left, float top, float right, float bottom) {
    for (Skin* skin : {&box_, &tick_}) skin->setMargins(left, top, right, bottom);
}

void CheckBox::setTab(bool on) {
    isTab_ = on;
    showTab();
}

void CheckBox::setSelected(bool selected) {
    selected_ = selected;
    showTab();
}

void CheckBox::showTab() {
    if (!isTab_ || tick_) return;  // with a tick, the pictures in it are signs of their own
    // A Picture, however deep, goes before an Image.
    Node* own = first<Picture>(*this);
    if (!own) own = first<Image>(*this);
    if (own) own->setVisible(selected_);
}

void CheckBox::clicked() {
    // Set before the handler runs, so that selected() already gives the new state there.
    setSelected(!selected_);
    change_(*this, selected_);
}

void CheckBox::draw(Canvas& canvas, const Transform& world, Colour colour) {
    if (!bright()) colour.a /= 2;
    if (isTab_) return (selected_ ? tick_ : box_).draw(canvas, world, size(), colour);
    box_.draw(canvas, world, size(), colour);
    if (!selected_) return;
    // The box fills the node, the tick keeps its own size: 40 in a box of 60 starts at 10.
    const Size tick = tick_.size();
    const Vec2 corner{(size().width - tick.width) / 2, (size().height - tick.height) / 2};
    tick_.draw(canvas, world * Transform{1, 0, 0, 1, corner.x, corner.y}, tick, colour);
}

}  // namespace engine
