/*
 * Keeps the children of a scrolling view in a row and makes new ones from a template. Changes to
 * the gap, side, way, size or children all end in refresh, which measures the row, sizes the inner
 * node and then places the items in it.
 */
#include "engine/ui/ListView.h"

#include <algorithm>

namespace engine {

int ListView::count() const {
    return static_cast<int>(inner().children().size());
}

Node* ListView::item(int index) const {
    return index >= 0 && index < count() ? inner().children()[index].get() : nullptr;
}

int ListView::indexOf(const Node* item) const {
    const auto& items = inner().children();
    const auto found = std::ranges::find(items, item, &Own<Node>::get);
    return found == items.end() ? -1 : static_cast<int>(found - items.begin());
}

void ListView::setTemplate(Node* item) {
    // Later changes to the item don't reach the template.
    template_ = item ? item->copy() : nullptr;
}

Node* ListView::addCopy() {
    if (!template_) return nullptr;
    const Own<Node> item = template_->copy();
    add(item);
    return item.get();
}

void ListView::removeItem(int index) {
    if (Node* gone = item(index)) gone->removeFromParent();
}

// --- placing

void ListView::setGap(float gap) {
    flow_.gap = gap;
    refresh();
}

void ListView::setSide(Flow::Side side) {
    flow_.side = side;
    refresh();
}

void ListView::setWay(Way way) {
    ScrollView::setWay(way);
    // A way that is not Across, Both included, stacks the items downwards.
    flow_.way = way == Way::Across ? Flow::Way::Across : Flow::Way::Down;
    refresh();
}

void ListView::setSize(Size size) {
    ScrollView::setSize(size);
    refresh();
}

void ListView::refresh() {
    const auto& items = inner().children();
    const float length = flow_.length(items);
    setInnerSize(flow_.way == Flow::Way::Across ? Size{length, size().height} : Size{size().width, length});
    // Uses the inner node's size, not the length, so it must come after setInnerSize. A row of 86
    // in a view of 200 hangs from the top of the 200.
    flow_.place(items, inner().size());
}

}  // namespace engine
