// Fingers and keys.
//
//     auto listener = make<TouchListener>();
//     listener->began = [this](const Touch& touch) { return hit(touch.at); };   // true: this touch is mine
//     node->listen(listener);
//
// The topmost drawn node hears a touch first, so a screen's widgets come before the screen itself, and later
// screens before earlier ones. Whoever claims a touch gets the rest of it. If its listener also swallows,
// nobody below sees the touch; otherwise it goes on down. While one finger is down, others are not heard.
//
// Every listener on stage, hidden ones included, hears a released key, topmost first; nobody can stop it.
#pragma once

#include <functional>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

class Node;

inline constexpr int kBackKey = 6;

enum class TouchPhase { Began, Moved, Ended, Cancelled };

struct Touch {
    int id = 0;                // the first finger is 0
    Vec2 at, start, previous;  // world units
    Vec2 delta() const { return at - previous; }
};

class TouchListener : public Ref {
public:
    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved, ended, cancelled;
    std::function<void(int code)> keyReleased;
    bool swallows = true;
    bool enabled = true;  // hears new touches; one under way goes on to its end

    Node* node() const { return node_; }  // the node that it listens for

private:
    friend class Node;
    Node* node_ = nullptr;
};

}  // namespace engine
