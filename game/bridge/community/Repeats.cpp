/*
 * Puts questions that had no answer to `ask_` once more, each after a pause on the ticker and for
 * the account that asked. `add` sets the pause, `askAgain` ends it. Without a line a question just
 * stays in the list, until `beginAnew` winds its timer again.
 */
#include "game/bridge/community/Repeats.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/Ticker.h"
#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/core/TamboHall.h"

namespace game {
namespace {

constexpr float kPause = 3, kLongestPause = 300;

bool hasLine() {
    auto* hall = SorvGame::GetTamboHallInstance();
    return hall && hall->part<SorvGame::CGameHallProtocolManagerImp>().IsBaseProtocolValid();
}

std::uint32_t me() {
    const auto* hall = SorvGame::GetTamboHallInstance();
    return hall ? hall->GetUIN() : 0;
}

}  // namespace

void Repeats::add(const Unanswered& question) {
    const bool isWaiting = std::ranges::any_of(lost_, [&](const auto& lost) {
        return lost->uin == me() && lost->request == question.question;
    });
    if (isWaiting) return;
    lost_.push_back(std::make_unique<Lost>(question.question, me()));
    // Doubles with each miss: 2 misses give 12 seconds, 7 would give 384 and are held at 300.
    wait(*lost_.back(), std::min(std::ldexp(kPause, question.misses), kLongestPause));
}

void Repeats::beginAnew() {
    for (const auto& lost : lost_) wait(*lost, kPause);
}

void Repeats::wait(Lost& lost, float pause) {
    engine::ticker().cancelAll(&lost);
    engine::ticker().once(&lost, "askAgain", pause, [this, &lost](float) { askAgain(lost); });
}

void Repeats::askAgain(const Lost& lost) {
    if (!hasLine()) return;
    const auto place = std::ranges::find(lost_, &lost, &std::unique_ptr<Lost>::get);
    const auto taken = std::move(*place);
    // Out of the list before `ask_`, or an `add` during that call would take it for waiting.
    lost_.erase(place);
    if (taken->uin != 0 && taken->uin == me()) ask_(taken->request);
}

}  // namespace game
