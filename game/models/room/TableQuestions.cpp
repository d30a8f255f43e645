/*
 * Hands a question on to the Peace screen with a wrapped answer, so that each no is timed by asker
 * and text; `ask` looks at these times before it opens anything.
 */
#include "game/models/room/TableQuestions.h"

#include "clocks/Clocks.h"

namespace game {

bool TableQuestions::ask(std::uint32_t asker, const PeaceQuestion& question) {
    const Asked asked{asker, question.text};
    if (clocks::uptime() < refusals_[asked].enoughUntil) {
        question.answer(false);
        return false;
    }
    const auto answer = [this, asked, tell = question.answer](bool yes) {
        if (!yes) noteRefusal(asked);
        tell(yes);
    };
    return openScreen(ways::Peace, {.name = question.name, .text = question.text, .answer = answer});
}

void TableQuestions::noteRefusal(const Asked& asked) {
    constexpr std::uint64_t kHalfMinute = 30'000;
    const std::uint64_t now = clocks::uptime();
    Refusals& his = refusals_[asked];
    const auto before = std::exchange(his.last, now);
    // Refusals at 0 s and 29 s give silence until 59 s.
    if (before && now - *before < kHalfMinute) his.enoughUntil = now + kHalfMinute;
}

}  // namespace game
