/*
 * Checks that a cloud is full from the start and stays so, and that the numbers of a file are held
 * within limits.
 */
#include "engine/scene/Particles.h"

#include <gtest/gtest.h>

#include "engine/base/Value.h"
#include "engine/scene/StageTest.h"

namespace engine {
namespace {

struct ParticlesTest : StageTest {
    static Own<Particles> make(int most, double life) {
        return engine::make<Particles>(Value{{"maxParticles", most}, {"particleLifespan", life}}, Frame{});
    }
};

TEST_F(ParticlesTest, AreAlwaysAboutAsManyAsTheyMayBe) {
    Scene& scene = open();
    const auto sparks = make(50, 2);
    scene.add(sparks);
    for (int second = 0; second < 5; ++second) {
        // The first look comes before any time has passed, so the constructor alone must have
        // filled the cloud.
        EXPECT_NEAR(int(sparks->count()), 50, 5) << second;
        seconds(1);
    }
}

TEST_F(ParticlesTest, AFileCantAskForTooMuch) {
    EXPECT_LE(make(1000000, 1)->count(), 500u);
    EXPECT_EQ(make(-1, 1)->count(), 0u);
    // Without a lifetime there is no rate, so nothing starts.
    EXPECT_EQ(make(50, 0)->count(), 0u);
    EXPECT_FALSE(Particles::create("no such file"));
}

}  // namespace
}  // namespace engine
