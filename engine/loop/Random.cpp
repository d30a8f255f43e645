/*
 * Draws whole numbers from one shared generator, taking the two ends in either order.
 */
#include "engine/loop/Random.h"

#include <algorithm>

#include "engine/base/Single.h"

namespace engine {

int Random::between(int low, int high) {
    return std::uniform_int_distribution(std::min(low, high), std::max(low, high))(generator_);
}

Random& dice() {
    return single<Random>();
}

}  // namespace engine
