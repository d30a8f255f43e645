// A plain container. With a flow, its children stand in a row in the order in which they were added.
//
//     auto line = make<Panel>();
//     line->setFlow({.way = Flow::Way::Across, .gap = 5});
//     line->add(make<Text>("红方"));
//     line->add(make<Text>("获胜"));
#pragma once

#include <optional>

#include "engine/ui/Flow.h"
#include "engine/ui/Widget.h"

namespace engine {

class Panel : public Widget {
public:
    explicit Panel(Size size = {});
    explicit Panel(const Panel&) = default;

    void setFlow(std::optional<Flow> flow);  // nothing: children stay where they are put
    const std::optional<Flow>& flow() const { return flow_; }
    void refresh();  // after children have changed their sizes
    void setSize(Size size) override;
    void onChildrenChanged() override;
    Own<Node> copy() const override { return make<Panel>(*this); }

private:
    std::optional<Flow> flow_;
};

}  // namespace engine
