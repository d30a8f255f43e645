#include "game/table/LostLine.h"

#include "engine/loop/Ticker.h"
#include "game/models/room/GameModel.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr const char *kTick = "updateTipsTime", *kTry = "tryLater";
constexpr int kPatience = 15;

}  // namespace

void LostLine::lose() {
    engine::ticker().cancel(this, kTry);
    MessageBoxUILayer::Withdraw(this);
    wait(State::Lost);
}

// The hall's patience (kEntryTime in hall/room/MainSvrProtocolManagerImp.cpp) is that of an entry. A game waits longer.
void LostLine::giveUp() {
    const bool isAwaited = state_ != State::Good || engine::ticker().runs(this, kTry);
    if (isAwaited) tryLater([] { GameModel::GetInstance().requestReconnectMainSvr(); });
}

void LostLine::awaitGame() {
    tryLater([this] {
        weaken();
        GameModel::GetInstance().requestTable();
        awaitGame();
    });
}

void LostLine::tryLater(std::function<void()> tryIt) {
    engine::ticker().cancel(this, kTry);
    engine::ticker().once(this, kTry, pause_, [this, tryIt = std::move(tryIt)](float) {
        // His answer may lead him out of the game, and what he was asked has to stay true.
        if (MessageBoxUILayer::OthersAsk(this)) return tryLater(tryIt);
        pause_ = std::min(pause_ * 1.5f, kLongestPause);
        tryIt();
    });
}

void LostLine::weaken() {
    if (state_ != State::Good) return;
    TipsLayer::showTips(textOf("SlowLine"));
    wait(State::Weak);
}

void LostLine::strengthen() {
    if (state_ == State::Weak) calm();
}

void LostLine::find() {
    engine::ticker().cancel(this, kTry);
    pause_ = kShortestPause;
    calm();
}

void LostLine::calm() {
    MessageBoxUILayer::Withdraw(this);
    hideTips();
    state_ = State::Good;
    clock_.hush(false);
}

void LostLine::wait(State state) {
    state_ = state;
    clock_.hush(state == State::Lost);
    left_ = kPatience;
    showSeconds();
    engine::ticker().cancel(this, kTick);
    engine::ticker().every(this, kTick, 1, [this](float) { tick(); });
}

// As long as the line stands nothing may lie above the board: his touches count.
void LostLine::showSeconds() const {
    if (state_ == State::Lost) show_(left_);
}

void LostLine::tick() {
    const int last = whenWeak_ == WhenWeak::Ask ? 0 : 1;  // that he reads
    if (--left_ >= last) return showSeconds();
    if (state_ == State::Weak && whenWeak_ == WhenWeak::Wait) return calm();
    // What the player is being asked already stays, and means what it did.
    if (UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)) return wait(state_);
    hideTips();
    askToRetry();
}

void LostLine::hideTips() {
    if (!engine::ticker().runs(this, kTick)) return;
    engine::ticker().cancel(this, kTick);
    show_(std::nullopt);
}

void LostLine::askToRetry() {
    MessageBoxUILayer::ShowMessage(
        {.text = textOf("reconnect_tips"), .answer = {this, [this](int) { retry(); }}});
}

void LostLine::retry() {
    lose();
    GameModel::GetInstance().requestReconnectMainSvr();
}

}  // namespace game
