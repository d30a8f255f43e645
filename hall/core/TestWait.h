// For tests whose servers answer over real lines.
#pragma once

#include <ctime>

namespace hall {

// Steps until something has happened, for some seconds at most. Only the time counts in which this process runs: on a busy
// machine it may stand still for longer than that. Whoever waits for another process gives it more.
template <class Done, class Step>
bool waitFor(Done done, Step step, int seconds = 5) {
    for (const std::clock_t end = std::clock() + seconds * CLOCKS_PER_SEC; std::clock() < end; step())
        if (done()) return true;
    return done();
}

}  // namespace hall
