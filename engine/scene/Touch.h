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
// Two rules let a tap and a drag share a finger. What moves under it, as a list with buttons in it does or a board
// that is enlarged, lets the touch through to whoever wants a tap, and takes it over once it has become a drag:
//
//     listener->overhears = true;      // hears also what a node inside this one has swallowed
//     listener->moved = [this, own = listener.get()](const Touch& touch) {
//         if (isDrag(touch)) own->takeOver();   // the others hear `cancelled`, and no more after it
//     };
//
// Where the taps are heard by a node that isn't inside, its listener doesn't swallow.
//
// A finger that taps twice means one thing. Within a moment and at the same place, a second tap is heard only by what the
// first one hit, or by what lies in or around that, or clearly beside it since before; and a screen (a child of the scene)
// hears nothing in its first moment. Such a touch reaches nobody else either.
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
    bool overheard = false;    // at `began`: a node inside has swallowed it
    Vec2 delta() const { return at - previous; }
};

class TouchListener : public Ref {
public:
    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved, ended, cancelled;
    std::function<void(int code)> keyReleased;
    bool swallows = true;
    bool overhears = false;
    bool enabled = true;  // hears new touches; one under way goes on to its end

    void takeOver() {
        takesOver_ = true;
    }                                     // from within `began` or `moved`; holds when the call has returned
    Node* node() const { return node_; }  // the node that it listens for

private:
    friend class Node;
    friend class TouchRouter;
    Node* node_ = nullptr;
    bool takesOver_ = false;
};

}  // namespace engine
