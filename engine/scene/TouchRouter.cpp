#include "engine/scene/TouchRouter.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Node.h"

namespace engine {
namespace {

constexpr double kRest = 0.31;       // seconds; the taps of a double tap follow sooner
constexpr double kRow = 0.9;         // who still taps by then has seen what is there
constexpr float kSamePlace = 40;     // units
constexpr float kAimed = 20;         // who taps so far beside means what lies there
constexpr float kTremble = 10;       // what goes farther is a drag
constexpr double kFirstLook = 0.25;  // seconds; nobody has seen what has just opened

float distance(Vec2 a, Vec2 b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

// A call before may have taken it away.
bool attached(const TouchListener& listener) {
    return listener.node() && listener.node()->onStage();
}

bool holds(const Node& outer, const Node& inner) {
    for (const Node* node = &inner; node; node = node->parent())
        if (node == &outer) return true;
    return false;
}

}  // namespace

void TouchRouter::touch(Node* scene, TouchPhase phase, Vec2 world, int finger, double now) {
    if (touch_ && touch_->id != finger) return;
    now_ = now;
    if (phase == TouchPhase::Began) {
        cancel();  // its end got lost
        touch_ = {finger, world, world, world};
        return begin(scene);
    }
    if (!touch_) return;
    touch_->previous = std::exchange(touch_->at, world);
    tell(phase);
}

void TouchRouter::cancel() {
    if (touch_) tell(TouchPhase::Cancelled);
}

void TouchRouter::begin(Node* scene) {
    Listeners heard;
    Touch touch = *touch_;
    if (scene) collect(*scene, &touch.at, heard);
    if (!follows(touch.at)) last_.reset();
    hit_ = nullptr;
    const Node* keeper = nullptr;  // whose listener has swallowed it
    for (auto& listener : heard) {
        if (!attached(*listener) || !listener->enabled || !listener->began) continue;
        if (keeper && !(listener->overhears && holds(*listener->node(), *keeper))) continue;
        const bool isHit = !hit_.get() && listener->node()->hit(touch.at);  // some hear whatever happens
        if (isHit && !isMeant(*listener->node())) return;
        touch.overheard = keeper != nullptr;
        if (!listener->began(touch)) continue;
        claims_.push_back(listener);
        if (isHit) hit_ = listener->node();
        if (takenOver(listener)) return;
        if (listener->swallows && !keeper) keeper = listener->node();
    }
}

bool TouchRouter::follows(Vec2 at) const {
    return last_ && now_ - last_->time < kRest && now_ - last_->begun < kRow &&
           distance(last_->at, at) < kSamePlace;
}

// A second tap is for what the first one was for, not for what has opened or come to light under the finger since.
bool TouchRouter::isMeant(const Node& node) {
    const Node* screen = &node;
    while (screen->parent() && screen->parent()->parent()) screen = screen->parent();
    if (now_ - screen->entered_ < kFirstLook) return false;
    if (!last_) return true;
    const Node* hit = last_->hit.get();
    if (hit && (holds(*hit, node) || holds(node, *hit))) return true;
    if (!isNeighbour(node)) return false;
    last_.reset();  // a row of its own begins
    return true;
}

// As the next key of a keypad is. Both lay there before the last tap.
bool TouchRouter::isNeighbour(const Node& node) const {
    const Node* hit = last_->hit.get();
    return hit && hit->onStage() && node.entered_ < last_->time && !node.hit(last_->at) &&
           distance(last_->at, touch_->at) > kAimed;
}

// A row of quick taps means what its first one hit: the second may have been heard by the whole screen.
void TouchRouter::remember() {
    if (distance(touch_->start, touch_->at) > kTremble) return last_.reset();
    if (!last_) last_ = {.begun = now_, .hit = hit_};
    last_->at = touch_->at;
    last_->time = now_;
}

void TouchRouter::tell(TouchPhase phase) {
    const Touch touch = *touch_;
    const Listeners claims = claims_;
    if (phase != TouchPhase::Moved) {
        remember();
        touch_.reset();
        claims_.clear();
    }
    for (auto& listener : claims) {
        if (!attached(*listener)) continue;
        const auto& call = phase == TouchPhase::Moved   ? listener->moved
                           : phase == TouchPhase::Ended ? listener->ended
                                                        : listener->cancelled;
        if (call) call(touch);
        if (phase == TouchPhase::Moved && takenOver(listener)) return;
    }
}

bool TouchRouter::takenOver(const Own<TouchListener>& by) {
    if (!std::exchange(by->takesOver_, false)) return false;
    const Touch touch = *touch_;
    for (auto& listener : std::exchange(claims_, {by}))
        if (listener != by && attached(*listener) && listener->cancelled) listener->cancelled(touch);
    return true;
}

void TouchRouter::key(Node* scene, int code) {
    Listeners heard;
    if (scene) collect(*scene, nullptr, heard);
    for (auto& listener : heard)
        if (attached(*listener) && listener->keyReleased) listener->keyReleased(code);
}

// Topmost first, which is the drawing order backwards. A finger finds only what is visible there.
void TouchRouter::collect(const Node& node, const Vec2* finger, Listeners& found) {
    if (finger && !node.look_.visible) return;
    const bool open = !finger || node.admits(*finger);
    const auto& children = node.children_;
    const auto front = std::ranges::find_if(children, [](auto& child) { return child->look_.z >= 0; });

    for (auto child = children.end(); open && child != front;) collect(**--child, finger, found);
    found.insert(found.end(), node.listeners().begin(), node.listeners().end());
    for (auto child = front; open && child != children.begin();) collect(**--child, finger, found);
}

}  // namespace engine
