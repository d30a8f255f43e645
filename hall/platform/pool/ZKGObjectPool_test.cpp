/*
 * Checks the pools by their counts: how far they grow on demand, what they delete on release, and
 * whom they ask at the limit. Each test works out its expected capacities from the growth and
 * shrink rules, so a change to either rule changes these numbers.
 */
#include "hall/platform/pool/ZKGObjectPool.h"

#include <gtest/gtest.h>

namespace ZKGPlatform {
namespace {

struct Record : ZKGPoolObject {
    void onReused() override { ++uses; }
    // Refuses only a forced return; releaseObject() ignores the answer anyway.
    bool onRecycled(bool force) override { return !force || agrees; }
    int uses = 0;
    bool agrees = true;
};

constexpr auto make = [] { return std::make_unique<Record>(); };

template <class Pool>
std::vector<ZKGPoolObject*> take(Pool& pool, std::size_t count) {
    // A null from the pool is stored too, so the loop ends even at the limit.
    std::vector<ZKGPoolObject*> objects;
    while (objects.size() < count) objects.push_back(pool.allocateObject());
    return objects;
}

TEST(ObjectPool, growsByHalfAndGivesUpWhatLiesIdle) {
    ZKGObjectPool pool(10, ZKGObjectPool::POOL_INFINITE, make);
    auto out = take(pool, 10);
    EXPECT_EQ(pool.capacity(), 10u);
    out.push_back(pool.allocateObject());
    EXPECT_EQ(pool.capacity(), 15u);
    // Four are still free; the fifth request finds none and adds 15 / 2 = 7, hence 22 with 6 free.
    for (auto* each : take(pool, 5)) out.push_back(each);
    EXPECT_EQ(pool.capacity(), 22u);
    EXPECT_EQ(pool.freeCount(), 6u);

    pool.releaseObject(out[0]);
    pool.releaseObject(out[0]);  // the second time changes nothing
    pool.releaseObject(nullptr);
    EXPECT_EQ(pool.freeCount(), 7u);
    pool.releaseObject(out[1]);
    EXPECT_EQ(pool.capacity(), 15u);
    EXPECT_EQ(pool.freeCount(), 1u);
    // After five more releases 6 are free, above 15 / 3 = 5, and five go. At 10 the minimum stops
    // the shrinking, and the other nine just fill the free list.
    for (std::size_t i = 2; i < out.size(); ++i) pool.releaseObject(out[i]);
    EXPECT_EQ(pool.capacity(), 10u);
    EXPECT_EQ(pool.freeCount(), 10u);
    take(pool, 3);
    pool.reset();
    EXPECT_EQ(pool.freeCount(), 10u);
}

TEST(ObjectPool, takesTheLongestOutBackAtItsLimit) {
    ZKGObjectPool pool(2, 10, make);
    std::vector<ZKGPoolObject*> out;
    std::vector<std::size_t> capacities;
    for (int i = 0; i < 10; ++i) {
        out.push_back(pool.allocateObject());
        if (capacities.empty() || capacities.back() != pool.capacity()) capacities.push_back(pool.capacity());
    }
    EXPECT_EQ(capacities, (std::vector<std::size_t>{2, 6, 8, 9, 10}));
    EXPECT_EQ(pool.allocateObject(), out[0]);
    EXPECT_EQ(static_cast<Record*>(out[0])->uses, 2);
    // out[0] went to the back when it was handed out again, so out[1] is now the one asked.
    static_cast<Record*>(out[1])->agrees = false;
    EXPECT_EQ(pool.allocateObject(), nullptr);
}

TEST(ObjectPool, lockedOneNeverAsksBackNorShrinksBelowItsMinimum) {
    ZKGObjectPoolL pool(8, 10, make);
    const auto out = take(pool, 10);
    EXPECT_EQ(pool.allocateObject(), nullptr);
    for (auto* each : out) pool.releaseObject(each);
    // Half the distance between the limits is 1, so the second and third release delete one each:
    // 10, 9, 8.
    EXPECT_EQ(pool.capacity(), 8u);
}

}  // namespace
}  // namespace ZKGPlatform
