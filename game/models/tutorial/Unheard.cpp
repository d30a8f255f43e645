/*
 * Keeps the furthest unconfirmed step in the device's preferences, and hands it to `tell_` after a
 * login or a missed answer.
 */
#include "game/models/tutorial/Unheard.h"

#include "engine/assets/Prefs.h"
#include "engine/loop/Ticker.h"
#include "game/notices/Login.h"
#include "game/settings/player/Players.h"

namespace game {

Unheard::Unheard(std::string name, std::function<void(std::int32_t)> tell)
    : name_(std::move(name)), tell_(std::move(tell)) {
    engine::notices().observe(this, NOTIFY_ONLOGINSUCCESS, [this] { tellAgain(); });
}

// Built anew at each use, since another player may have logged in meanwhile.
std::string Unheard::key() const {
    return name_ + "_" + std::to_string(Players::GetInstance().me);
}

void Unheard::note(std::int32_t step) {
    if (step > engine::Prefs::number(key())) engine::Prefs::set(key(), step);
}

void Unheard::heard(std::int32_t step) {
    const auto waiting = engine::Prefs::number(key());
    // Zero means that nothing waits. With 5 waiting, an answer of 4 leaves it, and 5 or more
    // clears it.
    if (waiting > 0 && step >= waiting) engine::Prefs::set(key(), 0);
}

void Unheard::missed() {
    constexpr float kPause = 3;
    engine::ticker().once(this, "tellAgain", kPause, [this](float) { tellAgain(); });
}

void Unheard::tellAgain() {
    if (const auto step = engine::Prefs::number(key()); step > 0) tell_(std::int32_t(step));
}

}  // namespace game
