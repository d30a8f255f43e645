// What the tutorial shows from one tap of the player to the next. NewbieFrames.cpp has them all, in their order.
#pragma once

#include <span>

#include "engine/base/Geometry.h"
#include "game/board/model/Chess.h"
#include "game/shell/screens/eUIType.h"

namespace game {

class NewbieGuideView;

struct NewbieFrame {
    enum class Mask { None, Screen, UnderBoard, OverBoard };
    enum class Tap { Nowhere, Anywhere, AtFinger };  // leads on

    // Where the finger points: at a cell of the board, or at a widget of an open screen.
    struct Finger {
        Tuple cell{};
        eUIType screen{};
        const char* widget = nullptr;
        engine::Vec2 at{};  // where neither is
    };
    struct Slip {
        const char* text = nullptr;  // its key
        engine::Vec2 at{};
        bool isLow = false;  // it goes down with the lower edge of a tall frame
    };
    struct Panel {
        enum Kind { Speech, Welcome, End };  // he can skip all after the welcome
        const char *title = nullptr, *text = "", *note = "";
        Kind kind = Speech;
    };

    Mask mask = Mask::None;
    Tuple bright{};  // this piece stays bright under the mask
    Slip slip{};
    Finger finger{};
    Panel panel{};
    Tap tap = Tap::Nowhere;
    engine::Vec2 reach{20, 20};                  // around the finger, to each side
    void (NewbieGuideView::*leave)() = nullptr;  // what the tap brings about
    bool stays = false;                          // until that has been seen
};

}  // namespace game
