// Brings fingers and keys from the stage to the listeners of its nodes.
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Touch.h"

namespace engine {

class TouchRouter {
public:
    void touch(Node* scene, TouchPhase phase, Vec2 world, int finger, double now);
    void cancel();  // the touch that is under way
    void key(Node* scene, int code);

private:
    using Listeners = std::vector<Own<TouchListener>>;
    static void collect(const Node& node, const Vec2* finger, Listeners& found);
    void begin(Node* scene);
    bool follows(Vec2 at) const;     // the last tap, at the same place
    bool isMeant(const Node& node);  // by the finger that is down
    bool isNeighbour(const Node& node) const;
    void remember();
    void tell(TouchPhase phase);
    bool takenOver(const Own<TouchListener>& by);

    std::optional<Touch> touch_;  // the finger that is down
    Listeners claims_;            // who hears the rest of it
    Weak<Node> hit_;              // the topmost of them that lies under it
    double now_ = 0;              // the stage's time

    struct Tap {
        Vec2 at;
        double time = 0;
        double begun = 0;  // the row that it belongs to: when the first was over
        Weak<Node> hit{};  // the topmost node that heard the first of the row
    };
    std::optional<Tap> last_;
};

}  // namespace engine
