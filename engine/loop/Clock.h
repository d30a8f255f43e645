// Wall-clock time and random numbers of the whole client, in one place so that a test can set both.
#pragma once

#include <cstdint>
#include <ctime>
#include <functional>
#include <random>

namespace engine {

class Clock {
public:
    std::int64_t milliseconds() const;  // since 1970, UTC
    std::time_t seconds() const { return milliseconds() / 1000; }
    std::tm local() const;                                 // broken down in the local time zone
    void use(std::function<std::int64_t()> milliseconds);  // empty: the system's clock again

private:
    std::function<std::int64_t()> source_;
};
Clock& wallClock();

class Random {
public:
    int between(int low, int high);  // both ends included, all equally likely
    void seed(std::uint32_t seed) { generator_.seed(seed); }

private:
    std::mt19937 generator_{std::random_device{}()};
};
Random& dice();

}  // namespace engine
