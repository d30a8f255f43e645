// Typing. A text field opens the keyboard (on a phone it slides in) and hears what is typed, until it closes
// it or another field opens it:
//
//     keyboard().open(this, {.typed = [this](std::string_view utf8) { append(utf8); },
//                            .erased = [this] { dropLast(); },
//                            .closed = [this] { hideCursor(); }});
//
// The window feeds it, and so do tests: `keyboard().type("你好")`.
#pragma once

#include <functional>
#include <string_view>

#include "engine/base/Ref.h"

namespace engine {

struct Typing {
    std::function<void(std::string_view utf8)> typed{};
    std::function<void()> erased{};
    std::function<void()> closed{};  // by the player, by `close`, or because another field took over
};

class Keyboard {
public:
    void open(Ref* field, Typing typing);
    void close();
    bool isOpen() const { return bool(field_); }

    // What the player does. Without an open keyboard nothing happens.
    void type(std::string_view utf8);
    void erase();

private:
    Weak<Ref> field_;
    Typing typing_;
};

Keyboard& keyboard();

}  // namespace engine
