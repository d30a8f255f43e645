/*
 * Lines up nodes one after another and measures the row they make, working from their boxes, so
 * that it doesn't matter where a node's anchor lies.
 */
#include "engine/ui/Flow.h"

namespace engine {

float Flow::length(std::span<const Own<Node>> nodes) const {
    // For an empty row the unsigned size() - 1 would wrap round to a huge number.
    if (nodes.empty()) return 0;
    float length = gap * static_cast<float>(nodes.size() - 1);
    for (const auto& node : nodes) length += way == Way::Down ? node->box().height : node->box().width;
    return length;
}

float Flow::place(std::span<const Own<Node>> nodes, Size room) const {
    // 0, 0.5 or 1 of the spare room. As y grows upwards, a row across takes 1 - share, which makes
    // Start the top.
    const float share = static_cast<float>(side) / 2;
    float at = 0;
    for (const auto& node : nodes) {
        const Rect box = node->box();
        Vec2 corner;
        if (way == Way::Down) {
            corner = {(room.width - box.width) * share, room.height - at - box.height};
            at += box.height + gap;
        } else {
            corner = {at, (room.height - box.height) * (1 - share)};
            at += box.width + gap;
        }
        node->setPosition(node->position() + corner - Vec2{box.x, box.y});
    }
    return length(nodes);
}

}  // namespace engine
