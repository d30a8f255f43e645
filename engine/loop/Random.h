// Random numbers of the whole client, in one place so that a test can seed them.
#pragma once

#include <cstdint>
#include <random>

namespace engine {

class Random {
public:
    int between(int low, int high);  // both ends included, all equally likely
    void seed(std::uint32_t seed) { generator_.seed(seed); }

private:
    std::mt19937 generator_{std::random_device{}()};
};
Random& dice();

}  // namespace engine
