#include "engine/scene/TouchRouter.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace engine {
namespace {

// A call before may have taken it away.
bool attached(const TouchListener& listener) {
    return listener.node() && listener.node()->onStage();
}

}  // namespace

void TouchRouter::touch(Node* scene, TouchPhase phase, Vec2 world, int finger) {
    if (touch_ && touch_->id != finger) return;
    if (phase == TouchPhase::Began) {
        if (touch_) tell(TouchPhase::Cancelled);  // its end got lost
        touch_ = {finger, world, world, world};
        return begin(scene);
    }
    if (!touch_) return;
    touch_->previous = std::exchange(touch_->at, world);
    tell(phase);
}

void TouchRouter::begin(Node* scene) {
    Listeners heard;
    const Touch touch = *touch_;
    if (scene) collect(*scene, &touch.at, heard);
    for (auto& listener : heard) {
        if (!attached(*listener) || !listener->enabled || !listener->began) continue;
        if (!listener->began(touch)) continue;
        claims_.push_back(listener);
        if (listener->swallows) return;
    }
}

void TouchRouter::tell(TouchPhase phase) {
    const Touch touch = *touch_;
    const Listeners claims = claims_;
    if (phase != TouchPhase::Moved) {
        touch_.reset();
        claims_.clear();
    }
    for (auto& listener : claims) {
        if (!attached(*listener)) continue;
        const auto& call = phase == TouchPhase::Moved   ? listener->moved
                           : phase == TouchPhase::Ended ? listener->ended
                                                        : listener->cancelled;
        if (call) call(touch);
    }
}

void TouchRouter::key(Node* scene, int code) {
    Listeners heard;
    if (scene) collect(*scene, nullptr, heard);
    for (auto& listener : heard)
        if (attached(*listener) && listener->keyReleased) listener->keyReleased(code);
}

// Topmost first, which is the drawing order backwards. A finger finds only what is visible there.
void TouchRouter::collect(const Node& node, const Vec2* finger, Listeners& found) {
    if (finger && !node.visible_) return;
    const bool open = !finger || node.admits(*finger);
    const auto& children = node.children_;
    const auto front = std::ranges::find_if(children, [](auto& child) { return child->z_ >= 0; });

    for (auto child = children.end(); open && child != front;) collect(**--child, finger, found);
    found.insert(found.end(), node.listeners().begin(), node.listeners().end());
    for (auto child = front; open && child != children.begin();) collect(**--child, finger, found);
}

}  // namespace engine
