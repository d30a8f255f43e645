/*
 * Counts a turn down second by second and hands what is left to show_. start() and adjust() both
 * go through run(), which shows the value at once and sets the ticker going. At zero tick() ends
 * the ticker but keeps seat_, so adjust() can still revive the clock until stop() clears the seat.
 */
#include "game/table/TurnClock.h"

#include <algorithm>

#include "engine/loop/Ticker.h"
#include "game/playing/Playing.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr const char* kTick = "countDownStepTimer";

}  // namespace

void TurnClock::start(int seat, int secondsLeft) {
    stop();
    if (isPlayed(Play::Tutorial)) return;  // it leaves the player all the time that he wants
    seat_ = seat;
    left_ = std::max(secondsLeft, 0);
    run();
}

void TurnClock::adjust(int seat, int secondsLeft) {
    const bool hasRunOut = !engine::ticker().runs(this, kTick);
    // Once time has run out, a correction to 0 must be dropped: it would start the ticker again,
    // and a second later onTimeOut_ would be called once more.
    if (seat != seat_ || (hasRunOut && secondsLeft <= 0)) return;
    left_ = std::max(secondsLeft, 0);
    run();
}

void TurnClock::stop() {
    engine::ticker().cancel(this, kTick);
    if (!seat_) return;
    if (std::exchange(ticks_, false)) SoundManager::stopMusic();
    show_(*std::exchange(seat_, std::nullopt), std::nullopt);
}

void TurnClock::hush(bool on) {
    isHushed_ = on;
    if (!on) return;
    ticks_ = false;
    SoundManager::stopMusic();
}

void TurnClock::run() {
    tell();
    engine::ticker().every(this, kTick, 1, [this](float) { tick(); });
}

void TurnClock::tick() {
    if (left_ > 0) --left_;
    tell();
    if (left_ > 0) return;
    engine::ticker().cancel(this, kTick);
    if (!isMine()) return;
    if (std::exchange(ticks_, false)) SoundManager::stopMusic();
    onTimeOut_();
}

void TurnClock::tell() {
    if (isMine()) warn();
    show_(*seat_, left_);
}

void TurnClock::warn() {
    if (isHushed_) return;
    if (left_ == hurry_.tremblesAt) SoundManager::playVibrate(500, true);
    // A correction may jump past nine, say from 15 to 7, so ticking begins anywhere from there
    // down.
    if (ticks_ || left_ > hurry_.ticksFrom) return;
    ticks_ = true;
    SoundManager::playEffectMusic(SOUND_TIMER, true);
}

}  // namespace game
