/*
 * Gathers the sides that agree to another game; when their number reaches the table's, a countdown
 * runs on the view and reports its end through onTimeOut_. end() stops it and clears the state for
 * the next round.
 */
#include "game/table/PlayAgain.h"

#include "engine/loop/Ticker.h"
#include "game/board/model/ChessLogic.h"
#include "game/sound/SoundManager.h"

namespace game {
namespace {

constexpr const char* kTick = "continuePlayTimerStep";
constexpr int kTimeForFormations = 30;

}  // namespace

bool PlayAgain::agree(SIDE side) {
    const ChessLogic& logic = ChessLogic::Singleton();
    if (side == logic.mySide()) view_.waitOtherPlayersJoin(true);
    agreed_.push_back(side);
    if (agreed_.size() != logic.sides().size()) return false;
    startTimer();
    return true;
}

void PlayAgain::end() {
    engine::ticker().cancel(this, kTick);
    view_.showRoundTimer(std::nullopt);
    view_.waitOtherPlayersJoin(false);
    view_.removeReadyTips();
    joined_ = false;
    agreed_.clear();
}

void PlayAgain::startTimer() {
    left_ = kTimeForFormations;
    view_.waitOtherPlayersJoin(false);
    view_.showRoundTimer(left_);
    engine::ticker().every(this, kTick, 1, [this](float) { tick(); });
}

void PlayAgain::tick() {
    SoundManager::playSoundWithFilePath("music/jixuyouxidaojishi.mp3");
    // Lowered before it is shown: 30 stands at the start, 29 after the first tick.
    view_.showRoundTimer(--left_);
    if (left_ > 0) return;
    // The tick repeats until cancelled; otherwise the count would run on below zero.
    engine::ticker().cancel(this, kTick);
    onTimeOut_();
}

}  // namespace game
