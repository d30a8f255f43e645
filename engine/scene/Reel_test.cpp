/*
 * Runs reels on a small tree, a target with one named child, from a scene file written for each
 * test and removed after it. Ends are counted, because when and how often they are reported
 * matters as much as where the nodes stand.
 */
#include "engine/scene/Reel.h"

#include "engine/assets/Files.h"
#include "engine/scene/StageTest.h"

namespace engine {
namespace {

// Holds some traps: keys in the wrong order, a track for a node that isn't there and one for an
// unknown property. None of them may disturb the other tracks.
constexpr auto kFile = R"(<layout>
  <anim name="once" from="0" to="30"/>
  <anim name="loop" from="30" to="36"/>
  <track node="light" property="x">
    <key frame="30" value="60"/>
    <key frame="0" value="0"/>
  </track>
  <track property="visible"><key frame="0" value="1"/><key frame="20" value="0"/></track>
  <track node="nobody" property="y"><key frame="0" value="9"/></track>
  <track node="light" property="colour"><key frame="0" value="9"/></track>
  <node name="light"/>
</layout>)";

struct ReelTest : StageTest {
    Scene& scene = open();
    Own<Node> light = make<Node>(), target = make<Node>();
    std::string path = files().writable() + "Light.csb";
    int ends = 0;

    ReelTest() {
        files().write(path, kFile);
        light->setName("light");
        target->add(light);
        scene.add(target);
    }
    ~ReelTest() override { files().remove(path); }

    Own<Reel> reel() {
        auto loaded = Reel::load(path);
        target->run(loaded);
        loaded->onEnd([this] { ++ends; });
        return loaded;
    }
};

TEST_F(ReelTest, MovesNodesByNameAndReportsTheEnd) {
    const auto reel = this->reel();
    reel->play("once");
    frames(15);
    // Half of the 30 frames, so half of 60, which also shows that the keys were sorted.
    EXPECT_NEAR(light->position().x, 30, 1e-2);
    EXPECT_TRUE(target->visible());
    frames(14);
    EXPECT_FALSE(target->visible()) << "jumps at its key";
    EXPECT_EQ(ends, 0);
    frames(5);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(reel->playing());
    // Exact, because the last step sets the time to the end itself and not to the sum of the
    // steps.
    EXPECT_EQ(light->position().x, 60);
}

TEST_F(ReelTest, LoopsReportEachWrapAndStopThere) {
    const auto reel = this->reel();
    reel->onEnd([&, raw = reel.get()] {
        if (++ends == 3) raw->stop();
    });
    reel->play("loop", true);
    frames(12);
    // The loop is 6 frames long, so 12 frames wrap twice.
    EXPECT_EQ(ends, 2);
    frames(30);
    EXPECT_EQ(ends, 3);
}

TEST_F(ReelTest, NoEndIsEverReportedFromWithinPlayNorForgotten) {
    // Each is a run of one frame. 36 is the last frame of the file, as the end of the second
    // animation.
    const std::pair<const char*, std::function<void(Reel&)>> plays[] = {
        {"an unknown animation", [](Reel& r) { r.play("fadein"); }},
        {"from the last frame", [](Reel& r) { r.playFrom(36); }},
        {"from behind the last frame", [](Reel& r) { r.playFrom(600); }},
    };
    const auto reel = this->reel();
    for (auto& [what, play] : plays) {
        SCOPED_TRACE(what);
        ends = 0;
        play(*reel);
        // First silence from within the call, then one report at the next frame and no more.
        EXPECT_EQ(ends, 0);
        frames();
        EXPECT_EQ(ends, 1);
        frames(3);
        EXPECT_EQ(ends, 1);
    }
}

TEST_F(ReelTest, TheEndMayStartTheNextAnimationAndBeReplaced) {
    const auto reel = this->reel();
    reel->setSpeed(2);
    reel->play("once");
    reel->onEnd([&, raw = reel.get()] {
        // Replaces the very function that is running, which works because `step` calls a copy.
        raw->onEnd([&] { ++ends; });
        raw->play("loop", true);
    });
    // At double speed the 30 frames take 15, and the 6 of the loop take 3.
    frames(15);
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(reel->playing());
    frames(3);
    EXPECT_EQ(ends, 1);
    target->stopActions();
    frames(10);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(reel->playing());
}

TEST_F(ReelTest, TheEndMayRemoveTheNode) {
    // The test holds the node itself but the reel just weakly, so the reel has to go when the node
    // is removed, in the middle of its own call.
    const Weak<Reel> reel = this->reel();
    reel.get()->onEnd([this] { target->removeFromParent(); });
    reel.get()->play("loop");
    frames(10);
    EXPECT_EQ(target->parent(), nullptr);
    EXPECT_EQ(reel.get(), nullptr);
}

TEST_F(ReelTest, KeysMayLieAsFarApartAsNumbersGo) {
    files().write(path, R"(<layout><track node="light" property="x">
        <key frame="-2147483648" value="0"/><key frame="2147483647" value="100"/></track></layout>)");
    // Both keys are clamped to a million either side, so frame 0 lies midway and gives 50. No
    // frame has to pass, as `playFrom` shows its first one at once.
    reel()->playFrom(0);
    EXPECT_NEAR(light->position().x, 50, 1);
}

TEST_F(ReelTest, MissingAndBrokenFiles) {
    EXPECT_EQ(Reel::load("EffectCsb/nowhere.csb"), nullptr);
    // The animation is complete before the text breaks off, so it must still run to its end.
    files().write(path, "<layout><anim name=\"once\" to=\"3\"/><track property=\"x\"><key frame=");
    const auto reel = this->reel();
    ASSERT_TRUE(reel);
    reel->play("once");
    frames(3);
    EXPECT_EQ(ends, 1);
}

}  // namespace
}  // namespace engine
