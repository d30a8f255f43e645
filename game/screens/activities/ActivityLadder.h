// The prizes of an activity one above the other, as its page shows them: what each takes, what it brings, and how the player
// stands to it. What he has taken already comes last.
//
//     for (const ActivityRung& rung : ladderOf(ACTIVITY_CHARGE).rungs) ...
#pragma once

#include <optional>

#include "game/shell/screens/Items.h"

namespace game {

struct ActivityRung {
    // Go: he is led to where he can reach it. TooDear, Exhausted: of an exchange that he can't pay, or has made too often.
    enum State { NotYet, Go, Ready, TooDear, Exhausted, Done };

    std::int32_t prize = 0;  // its number, or that of its task
    std::string text{};
    std::vector<ItemCount> items{};
    State state = Go;
    std::int32_t coupons = 0;         // that it costs
    std::optional<ItemCount> keys{};  // so many of these
};

struct ActivityLadder {
    std::string time{}, description{};
    std::string reachedName{}, reached{};  // how far he is; may be empty
    std::vector<ActivityRung> rungs{};
};

ActivityLadder ladderOf(int kind);  // ActivityKind

}  // namespace game
