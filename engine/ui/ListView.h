// A scrolling list. Whatever is added becomes its last item.
//
//     list->setTemplate(list->item(0));                     // a row that the scene file holds
//     while (list->count() < scores.size()) list->addCopy();
//     setText(find(list->item(i), "TextName"), name);
//
// Items stand from the top down, or from the left with `setWay(Way::Across)`. They are placed at once when
// one comes or goes; after an item has changed its size, call `refresh()`.
#pragma once

#include "engine/ui/Flow.h"
#include "engine/ui/ScrollView.h"

namespace engine {

class ListView : public ScrollView {
public:
    ListView() = default;
    explicit ListView(const ListView&) = default;

    int count() const;
    Node* item(int index) const;          // null when there is none
    int indexOf(const Node* item) const;  // -1 when it is no item

    void setTemplate(Node* item);  // keeps a copy of it, as it is now
    Node* addCopy();               // of the template; null without one
    void removeItem(int index);
    void removeLast() { removeItem(count() - 1); }
    void removeItems() { removeAllChildren(); }

    void setGap(float gap);
    void setSide(Flow::Side side);  // across the list
    void setWay(Way way) override;
    void refresh();
    void setSize(Size size) override;
    Own<Node> copy() const override { return make<ListView>(*this); }

protected:
    void innerChanged() override { refresh(); }

private:
    Flow flow_;
    Own<Node> template_;
};

}  // namespace engine
