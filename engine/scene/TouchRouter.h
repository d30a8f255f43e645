// Brings fingers and keys from the stage to the listeners of its nodes.
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Touch.h"

namespace engine {

class TouchRouter {
public:
    void touch(Node* scene, TouchPhase phase, Vec2 world, int finger);
    void cancel();  // the touch that is under way
    void key(Node* scene, int code);

private:
    using Listeners = std::vector<Own<TouchListener>>;
    static void collect(const Node& node, const Vec2* finger, Listeners& found);
    void begin(Node* scene);
    void tell(TouchPhase phase);
    bool takenOver(const Own<TouchListener>& by);

    std::optional<Touch> touch_;  // the finger that is down
    Listeners claims_;            // who hears the rest of it
};

}  // namespace engine
