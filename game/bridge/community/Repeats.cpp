#include "game/bridge/community/Repeats.h"

#include <algorithm>

#include "engine/loop/Ticker.h"
#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/core/TamboHall.h"

namespace game {
namespace {

constexpr float kPause = 3;
constexpr float kLongPause = 30;  // where the server refuses, or nobody can read its answer
constexpr float kSoon = 10;       // a question without any answer ends later
constexpr const char* kJustAsked = "justAsked";

bool hasLine() {
    auto* hall = SorvGame::GetTamboHallInstance();
    return hall && hall->part<SorvGame::CGameHallProtocolManagerImp>().IsBaseProtocolValid();
}

std::uint32_t me() {
    const auto* hall = SorvGame::GetTamboHallInstance();
    return hall ? hall->GetUIN() : 0;
}

}  // namespace

void Repeats::add(const Request& question) {
    const bool isWaiting =
        std::ranges::any_of(lost_, [&](const auto& lost) { return lost->request == question; });
    if (!isWaiting) lost_.push_back(std::make_unique<Lost>(question, me()));
    wait();
}

// The long pause has a timer of its own: what a lost line has cost doesn't wait for it.
void Repeats::wait() {
    const bool isUnreadable = engine::ticker().runs(this, kJustAsked) && hasLine();
    engine::ticker().once(this, isUnreadable ? "askLater" : "askSoon", isUnreadable ? kLongPause : kPause,
                          [this](float) { askAll(); });
}

void Repeats::askAll() {
    std::erase_if(lost_, [](const auto& lost) { return lost->uin == 0 || lost->uin != me(); });
    if (lost_.empty()) return;
    if (!hasLine()) return wait();
    engine::ticker().once(this, kJustAsked, kSoon, [](float) {});
    for (const auto& lost : std::exchange(lost_, {})) ask_(lost->request);
}

}  // namespace game
