#include "game/table/TurnClock.h"

#include <algorithm>

#include "engine/loop/Ticker.h"
#include "game/playing/Playing.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr const char* kTick = "countDownStepTimer";
constexpr int kTickingFrom = 9, kTremblesAt = 5;

}  // namespace

void TurnClock::start(int seat) {
    stop();
    if (isPlayed(Play::Tutorial)) return;  // it leaves the player all the time that he wants
    seat_ = seat;
    left_ = kStepTime;
    run();
}

void TurnClock::adjust(int seat, int secondsLeft) {
    const bool hasRunOut = !engine::ticker().runs(this, kTick);
    if (seat != seat_ || (hasRunOut && secondsLeft <= 0)) return;
    left_ = std::clamp(secondsLeft, 0, kStepTime);
    run();
}

void TurnClock::stop() {
    engine::ticker().cancel(this, kTick);
    if (!seat_) return;
    if (isMine() && left_ <= kTickingFrom) SoundManager::stopMusic();
    view_.showStepClock(*std::exchange(seat_, std::nullopt), std::nullopt);
}

void TurnClock::run() {
    view_.showStepClock(*seat_, left_);
    engine::ticker().every(this, kTick, 1, [this](float) { tick(); });
}

void TurnClock::tick() {
    if (left_ > 0) view_.showStepClock(*seat_, --left_);
    if (isMine()) warn();
    if (left_ > 0) return;
    engine::ticker().cancel(this, kTick);
    if (!isMine()) return;
    SoundManager::stopMusic();
    onTimeOut_();
}

void TurnClock::warn() const {
    if (left_ == kTickingFrom) SoundManager::playEffectMusic(SOUND_TIMER, true);
    if (left_ == kTremblesAt) SoundManager::playVibrate(500, true);
}

}  // namespace game
