// Fingers and keys.
//
//     auto listener = make<TouchListener>();
//     listener->began = [this](const Touch& touch) { return hit(touch.at); };   // true: this touch is mine
//     node->listen(listener);
//
// The topmost drawn node hears a touch first, so a screen's widgets come before the screen itself, and later
// screens before earlier ones. Whoever claims a touch gets the rest of it. If its listener also swallows,
// nobody below sees the touch; otherwise it goes on down.
#pragma once

#include <functional>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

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
    bool swallows = true;
    bool enabled = true;
};

}  // namespace engine
