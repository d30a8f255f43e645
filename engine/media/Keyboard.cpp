/*
 * Passes what the player types to the one field that has the keyboard open, through the functions
 * kept in `typing_`. The field is held weakly, so once it is gone `isOpen` turns false and input
 * is dropped. `open` closes the earlier field before it stores the new one.
 */
#include "engine/media/Keyboard.h"

#include "engine/base/Single.h"
#include "engine/media/Device.h"

namespace engine {

void Keyboard::open(Ref* field, Typing typing) {
    close();
    field_ = field;
    typing_ = std::move(typing);
    device().showKeyboard(typing_.place);
}

void Keyboard::close() {
    // Asked before `field_` is emptied, since a field that has died must not be called. All is
    // cleared before `closed` runs, so this function can't undo what that call opens.
    const bool alive = isOpen();
    field_ = {};
    const auto closed = std::exchange(typing_, {}).closed;
    device().hideKeyboard();
    if (alive && closed) closed();
}

// Handlers are called as copies, for the call may open another field.
void Keyboard::type(std::string_view utf8) {
    const auto typed = typing_.typed;
    if (isOpen() && typed) typed(utf8);
}

void Keyboard::compose(std::string_view utf8) {
    const auto composed = typing_.composed;
    if (isOpen() && composed) composed(utf8);
}

void Keyboard::erase() {
    const auto erased = typing_.erased;
    if (isOpen() && erased) erased();
}

void Keyboard::move(CaretStep step, bool selects) {
    const auto moved = typing_.moved;
    if (isOpen() && moved) moved(step, selects);
}

std::string Keyboard::selection() const {
    return isOpen() && typing_.selected ? typing_.selected() : std::string();
}

void Keyboard::cover(float pixels) {
    // Only a fall to 0 counts: 300 to 0 closes the field, 300 to 200 does not.
    const bool wentAway = std::exchange(covered_, pixels) > 0 && pixels == 0;
    if (wentAway && isOpen()) close();
}

Keyboard& keyboard() {
    return single<Keyboard>();
}

}  // namespace engine
