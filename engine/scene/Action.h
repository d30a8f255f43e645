// What a node does by itself over time.
//
//     node->run(seq(delay(0.2f), together(moveTo(0.3f, p), fadeIn(0.3f)), call([this] { show(); }),
//                   removeSelf()));
//
// Times are seconds, changes are linear. The first step comes with the next frame; steps without length run
// in the same frame, in order. A call may stop its node's actions, or remove the node, its parent or the
// whole screen: the steps without length behind it still run, then it is over. An action runs on one node at
// a time; running it again starts it anew.
#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

class Action : public Ref {
public:
    // A new run on a node; the same action may be run again later.
    virtual void start(Node& node) = 0;
    // Moves on by some seconds. Gives back what is left of them at the end, and less than 0 before it.
    virtual float step(Node& node, float seconds) = 0;
    // The node's actions were stopped before the end.
    virtual void stop() {}
};

Own<Action> delay(float seconds);
Own<Action> moveTo(float seconds, Vec2 position);
Own<Action> moveBy(float seconds, Vec2 way);
Own<Action> place(Vec2 position);
Own<Action> scaleTo(float seconds, float scale);
Own<Action> scaleTo(float seconds, float x, float y);
Own<Action> fadeTo(float seconds, std::uint8_t opacity);
Own<Action> fadeIn(float seconds);
Own<Action> fadeOut(float seconds);
Own<Action> rotateBy(float seconds, float degrees);
Own<Action> turnOver(float seconds, std::function<void()> halfway);  // a piece: narrow, then wide again
Own<Action> show(bool visible);
Own<Action> call(std::function<void()> what);
Own<Action> callWith(std::function<void(Node&)> what);
Own<Action> removeSelf();

Own<Action> sequence(std::vector<Own<Action>> steps);
Own<Action> atOnce(std::vector<Own<Action>> parts);
Own<Action> forever(Own<Action> action);
Own<Action> repeat(int times, Own<Action> action);

template <class... Actions>
Own<Action> seq(Actions... steps) {
    return sequence({std::move(steps)...});
}
template <class... Actions>
Own<Action> together(Actions... parts) {
    return atOnce({std::move(parts)...});
}

}  // namespace engine
