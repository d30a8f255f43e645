// Typing. A text field opens the keyboard (on a phone it slides in) and hears what is typed, until it closes
// it or another field opens it:
//
//     keyboard().open(this, {.typed = [this](std::string_view utf8) { insert(utf8); },
//                            .erased = [this] { eraseInFrontOfCaret(); },
//                            .closed = [this] { hideCaret(); }});
//
// The window feeds it, and so do tests: `keyboard().type("你好")`.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

namespace engine {

enum class CaretStep { Left, Right, Up, Down, Start, End };

struct Typing {
    std::function<void(std::string_view utf8)> typed{};  // or pasted
    // The letters on their way to Chinese characters, which are typed when the player has chosen. Each call replaces
    // the one before; an empty one ends it.
    std::function<void(std::string_view utf8)> composed{};
    std::function<void()> erased{};  // what is selected, or else one character
    std::function<void(CaretStep step, bool selects)> moved{};
    std::function<std::string()> selected{};
    std::function<void()> closed{};  // by the player, by `close`, or because another field took over
    Rect place{};  // of the field, in pixels of the frame; the choice of characters stands beside it
};

class Keyboard {
public:
    void open(Ref* field, Typing typing);
    void close();
    bool isOpen() const { return bool(field_); }

    // What the player does. Without an open keyboard nothing happens.
    void type(std::string_view utf8);
    void compose(std::string_view utf8);
    void erase();
    void move(CaretStep step, bool selects = false);
    std::string selection() const;

    // How much of the frame the phone's keyboard covers from below, in pixels; 0 while it is away. When the player
    // sends it away, the field closes.
    void cover(float pixels);
    float covered() const { return covered_; }

private:
    Weak<Ref> field_;
    Typing typing_;
    float covered_ = 0;
};

Keyboard& keyboard();

}  // namespace engine
