/*
 * Answers from the system clocks, or from two held values while isStopped is set. seconds() and
 * local() both derive from milliseconds(), so holding that one value holds them as well, while
 * uptime is held separately.
 */
#include "clocks/Clocks.h"

#include <atomic>

#include "clocks/TestClock.h"

namespace clocks {
namespace {

// What a test has set; other threads may read on while it does.
std::atomic<bool> isStopped = false;
std::atomic<std::int64_t> stoppedWall;
std::atomic<std::uint64_t> stoppedUptime;

std::int64_t read(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return std::int64_t{now.tv_sec} * 1000 + now.tv_nsec / 1'000'000;
}

}  // namespace

std::int64_t milliseconds() {
    return isStopped ? stoppedWall.load() : read(CLOCK_REALTIME);
}

std::time_t seconds() {
    return milliseconds() / 1000;
}

std::tm local() {
    const std::time_t now = seconds();
    std::tm fields{};
    localtime_r(&now, &fields);
    return fields;
}

std::uint64_t uptime() {
    return isStopped ? stoppedUptime.load() : std::uint64_t(read(CLOCK_BOOTTIME));
}

TestClock::TestClock(std::int64_t milliseconds) {
    // The flag goes up last, so a thread that sees it set finds both held values already filled
    // in.
    stoppedUptime = uptime();
    stoppedWall = milliseconds;
    isStopped = true;
}

TestClock::~TestClock() {
    isStopped = false;
}

void TestClock::operator+=(std::chrono::milliseconds time) {
    stoppedWall += time.count();
    stoppedUptime += std::uint64_t(time.count());
}

void TestClock::set(std::int64_t milliseconds) {
    // The held uptime is left alone.
    stoppedWall = milliseconds;
}

}  // namespace clocks
