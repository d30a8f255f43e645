/*
 * Has the flow, if one is set, place the children again whenever the flow, the size or the
 * children change.
 */
#include "engine/ui/Panel.h"

namespace engine {

Panel::Panel(Size size) {
    setAnchor({0, 0});
    if (size != Size{}) setSize(size);
}

void Panel::setFlow(std::optional<Flow> flow) {
    flow_ = flow;
    refresh();
}

void Panel::refresh() {
    if (flow_) flow_->place(children(), size());
}

void Panel::setSize(Size size) {
    Widget::setSize(size);
    refresh();
}

void Panel::onChildrenChanged() {
    refresh();
}

}  // namespace engine
