// Offers marks for a face-down piece, beside it: what the player takes it for. It closes with his choice, or with a tap
// anywhere else.
#pragma once

#include <functional>

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class MarkChessUILayer : public UIBaseLayer {
public:
    struct Answer {
        std::function<void(std::uint8_t mark)> chosen;  // 1 to 19, or 0 for none
        std::function<void()> closed;                   // with a choice or without
    };
    MarkChessUILayer(engine::Vec2 piece, Answer answer);  // where it lies on the stage

private:
    Plan buttons();
    void Start() override { AdjustPos(); }
    void OnDestroy() override { answer_.closed(); }
    void AdjustPos();
    void choose(std::uint8_t mark);

    engine::Vec2 piece_;
    Answer answer_;
};

}  // namespace game
