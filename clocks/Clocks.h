// The client's time. Hall, logger, engine, game and the local servers all go by it, so that a test can move it for all of
// them at once (TestClock.h).
//
//     const std::uint64_t begin = clocks::uptime();
//     note("time cost : " + std::to_string(clocks::uptime() - begin));
//
// Who waits for the machine itself, for a thread or a line, goes by std::chrono::steady_clock. Any thread may ask.
#pragma once

#include <cstdint>
#include <ctime>

namespace clocks {

// The wall clock. The player can set it, and then it jumps.
std::int64_t milliseconds();  // since 1970, UTC
std::time_t seconds();
std::tm local();  // broken down in the local time zone

// Milliseconds of a clock that never jumps and goes on while the device sleeps: only differences mean something.
std::uint64_t uptime();

}  // namespace clocks
