/*
 * Follows objects from their last reference to their deletion, which waits until the release pool
 * is drained. `Thing` counts its destructions in an integer of the test and can run a call on
 * release; the tests drain by hand where a frame would end.
 */
#include "engine/base/Ref.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

struct Thing : Ref {
    explicit Thing(int& deaths) : deaths(deaths) {}
    ~Thing() override { ++deaths; }
    void onRelease() override {
        if (released) released(*this);
    }
    int& deaths;
    std::function<void(Thing&)> released;
    Own<Thing> held;
};

struct RefTest : testing::Test {
    // Drains before `deaths` is gone, for things still waiting count into it.
    ~RefTest() override { releasePool().drain(); }
    int deaths = 0;
    Own<Thing> thing() { return make<Thing>(deaths); }
};

TEST_F(RefTest, LivesToTheEndOfTheFrameInWhichTheLastReferenceGoes) {
    auto own = thing();
    Thing* raw = own.get();
    const Weak<Thing> weak = own;
    EXPECT_EQ(weak.get(), raw);

    own = nullptr;
    EXPECT_EQ(weak.get(), nullptr) << "nobody holds it";
    EXPECT_EQ(raw->deaths, 0) << "but its own handler may still use it";
    releasePool().drain();
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(weak.get(), nullptr);
}

TEST_F(RefTest, ATakenReferenceInTimeKeepsTheObject) {
    // The temporary owner ends with this line, so the thing already waits in the pool.
    Thing* raw = thing().get();
    const Own<Thing> taken(raw);
    releasePool().drain();
    EXPECT_EQ(deaths, 0);
    EXPECT_EQ(Weak<Thing>(raw).get(), raw);
}

TEST_F(RefTest, ReleasesWhatTheReleasedHeld) {
    auto first = thing();
    first->held = thing();
    first->held->held = thing();
    first = nullptr;
    // Each destructor puts the next thing into the pool, so this one drain goes round three times.
    releasePool().drain();
    EXPECT_EQ(deaths, 3);
}

TEST_F(RefTest, ReferencesTakenDuringTheRelease) {
    Own<Thing> kept;
    auto passing = thing(), staying = thing();
    // `brief` takes the count to 1 and back to 0, so this thing still dies in the same drain.
    passing->released = [](Thing& self) { const Own<Thing> brief(&self); };
    staying->released = [&](Thing& self) { kept = Own<Thing>(&self); };
    passing = staying = nullptr;
    releasePool().drain();
    EXPECT_EQ(deaths, 1);

    // Otherwise the next drain would put the thing into `kept` again.
    kept->released = nullptr;
    kept = nullptr;
    releasePool().drain();
    EXPECT_EQ(deaths, 2);
}

TEST_F(RefTest, AWeakHandleTellsALifeFromAnAddress) {
    auto first = thing();
    const Weak<Thing> old = first;
    EXPECT_EQ(old, Weak<Thing>(first));
    first = nullptr;
    releasePool().drain();
    auto second = thing();  // often at the same address
    EXPECT_NE(old, Weak<Thing>(second));
    EXPECT_EQ(old.get(), nullptr);
}

}  // namespace
}  // namespace engine
