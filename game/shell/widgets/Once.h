// What spends or sends something is done once, however hurried the finger: taps that follow each other quickly are one.
//
//     .widgets = {{"Button_buy", once([this] { Buy(); })}}
#pragma once

#include <memory>
#include <utility>

#include "engine/scene/Stage.h"

namespace game {

class QuickTaps {
public:
    // Whether this tap belongs to the one before.
    bool goOn() {
        constexpr double kPause = 0.4;  // seconds; a later tap is a new one
        const double now = engine::stage().time();
        return now - std::exchange(last_, now) < kPause;
    }

private:
    double last_ = -1;
};

template <class Function>
auto once(Function act) {
    return [act, taps = std::make_shared<QuickTaps>()] {
        if (!taps->goOn()) act();
    };
}

}  // namespace game
