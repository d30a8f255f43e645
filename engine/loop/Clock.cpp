/*
 * Reads the time, from the system or from a source set in its place, and draws random numbers.
 */
#include "engine/loop/Clock.h"

#include <algorithm>
#include <chrono>

#include "engine/base/Single.h"

namespace engine {

std::int64_t Clock::milliseconds() const {
    if (source_) return source_();
    using namespace std::chrono;
    return duration_cast<std::chrono::milliseconds>(system_clock::now().time_since_epoch()).count();
}

std::tm Clock::local() const {
    const std::time_t now = seconds();
    std::tm parts{};
    // Fills the caller's struct, where `localtime` may share one between threads.
    localtime_r(&now, &parts);
    return parts;
}

void Clock::use(std::function<std::int64_t()> milliseconds) {
    source_ = std::move(milliseconds);
}

int Random::between(int low, int high) {
    // The distribution needs its lower end first, so between(5, 2) draws from 2 to 5.
    return std::uniform_int_distribution(std::min(low, high), std::max(low, high))(generator_);
}

Clock& wallClock() {
    return single<Clock>();
}
Random& dice() {
    return single<Random>();
}

}  // namespace engine
