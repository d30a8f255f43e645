/*
 * Checks that removal during a raise stops the listeners still to be called.
 */
#include "engine/loop/Signals.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Signals, RemovingByNameTakesEveryListenerEvenDuringTheCall) {
    Signals signals;
    std::string heard;
    signals.listen("login", [&](const std::any& payload) {
        heard += std::any_cast<std::string>(payload);
        signals.removeAll("login");
        // Joins too late for the raise under way, which ends at "first,"; the second raise finds
        // this listener alone.
        signals.listen("login", [&](const std::any&) { heard += "new"; });
    });
    signals.listen("login", [&](const std::any&) { heard += "second"; });
    signals.raise("login", std::string("first,"));
    EXPECT_EQ(heard, "first,");
    signals.raise("login");
    EXPECT_EQ(heard, "first,new");
}

}  // namespace
}  // namespace engine
