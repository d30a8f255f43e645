#include "engine/media/Keyboard.h"

#include "engine/base/Single.h"
#include "engine/media/Device.h"

namespace engine {

void Keyboard::open(Ref* field, Typing typing) {
    close();
    field_ = field;
    typing_ = std::move(typing);
    device().showKeyboard(true);
}

void Keyboard::close() {
    const bool alive = isOpen();
    field_ = {};
    const auto closed = std::exchange(typing_, {}).closed;
    device().showKeyboard(false);
    if (alive && closed) closed();
}

void Keyboard::type(std::string_view utf8) {
    const auto typed = typing_.typed;  // may open another field
    if (isOpen() && typed) typed(utf8);
}

void Keyboard::erase() {
    const auto erased = typing_.erased;
    if (isOpen() && erased) erased();
}

Keyboard& keyboard() {
    return single<Keyboard>();
}

}  // namespace engine
