/*
 * Holds back screens until the player is in none of four kinds of play, by looking again every
 * half second. What waits lies in timers on one shared Waiting object, one per name, and a change
 * of player cancels them all.
 */
#include "game/shell/screens/AtHome.h"

#include "engine/loop/Ticker.h"
#include "game/notices/Login.h"
#include "game/playing/Playing.h"
#include "game/shared/CXSingleton.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"

namespace game {
namespace {

constexpr float kPause = 0.5f;  // seconds between two looks whether he is back

struct Waiting : engine::Ref, CXSingleton<Waiting> {
    Waiting() {
        engine::notices().observe(this, NOTIFY_ON_PLAYER_CHANGED,
                                  [this] { engine::ticker().cancelAll(this); });
    }
};

}  // namespace

bool isAtHome() {
    return !isPlayed(Play::Table) && !isPlayed(Play::Rooms) && !isPlayed(Play::FlipVariant) &&
           !isPlayed(Play::Tutorial);
}

void atHome(std::string_view what, std::function<void()> happens) {
    if (isAtHome()) return happens();
    auto* waiting = &Waiting::GetInstance();
    // A second call with the same name drops the first, so only the latest runs.
    engine::ticker().cancel(waiting, what);
    engine::ticker().every(waiting, what, kPause,
                           [waiting, key = std::string(what), happens = std::move(happens)](float) {
                               if (!isAtHome()) return;
                               const auto now = happens;  // it ends with its timer
                               engine::ticker().cancel(waiting, key);
                               now();
                           });
}

void tellOutcome(std::string_view text, engine::Ref* owner) {
    // Play::Game counts here, though isAtHome doesn't ask about it.
    if (isPlayed(Play::Table) || isPlayed(Play::Game)) return TipsLayer::showTips(text);
    MessageBoxUILayer::Question word{.text = std::string(text)};
    // The answer does nothing; it is there to tie the box to its owner.
    if (owner) word.answer = {owner, [](int) {}};
    MessageBoxUILayer::ShowMessage(std::move(word));
}

}  // namespace game
