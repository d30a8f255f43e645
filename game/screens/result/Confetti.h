// Paper and light that fall over a screen for as long as it is open.
//
//     screen.add(engine::make<Confetti>(engine::Size{1136, 640}), -1);
#pragma once

#include "engine/scene/Node.h"

namespace game {

class Confetti : public engine::Node {
public:
    explicit Confetti(engine::Size area);  // around the node's origin
};

}  // namespace game
