/*
 * Runs timed actions on a stage and checks the values they pass, the order of their calls and the
 * frame in which they end. The tests give a node its actions, let frames go by and then read the
 * node or `log`, to which `note` steps append their text. Fifteen frames make half a second here,
 * so a frame is 1/30 s.
 */
#include "engine/scene/Action.h"

#include "engine/scene/StageTest.h"

namespace engine {
namespace {

struct ActionTest : StageTest {
    Scene& scene = open();
    Own<Node> node = make<Node>();
    std::string log;

    ActionTest() { scene.add(node); }
    Own<Action> note(const char* what) {
        return call([this, what] { log += what; });
    }
};

TEST_F(ActionTest, ChangesEvenlyAndEndsExactly) {
    // `half` lies midway between `start` and `end`, where fadeIn from 200 to 255 shows 228 for
    // 227.5. `turnOver` is different: it is at 0 in the middle.
    struct {
        const char* what;
        Own<Action> action;
        std::function<float(const Node&)> value;
        float start, half, end;
    } const cases[] = {
        {"moveTo", moveTo(1, {10.1f, 7}), [](auto& n) { return n.position().x; }, 4, 7.05f, 10.1f},
        {"moveBy", moveBy(1, {10, 7}), [](auto& n) { return n.position().y; }, 2, 5.5f, 9},
        {"scaleTo", scaleTo(1, 3), [](auto& n) { return n.scale().y; }, 1, 2, 3},
        {"scale to two", scaleTo(1, 3, 0), [](auto& n) { return n.scale().y; }, 1, 0.5f, 0},
        {"fadeOut", fadeOut(1), [](auto& n) { return float(n.opacity()); }, 200, 100, 0},
        {"fadeIn", fadeIn(1), [](auto& n) { return float(n.opacity()); }, 200, 228, 255},
        {"rotateBy", rotateBy(1, -90), [](auto& n) { return n.rotation(); }, 30, -15, -60},
        {"turnOver", turnOver(1, nullptr), [](auto& n) { return n.scale().x; }, 1, 0, 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        auto moved = make<Node>();
        moved->setPosition({4, 2});
        moved->setOpacity(200);
        moved->setRotation(30);
        moved->run(c.action);
        frames(3);  // off stage nothing moves
        scene.add(moved);
        EXPECT_FLOAT_EQ(c.value(*moved), c.start);
        frames(15);
        EXPECT_NEAR(c.value(*moved), c.half, 1e-4);
        EXPECT_TRUE(moved->moving());
        frames(15);
        EXPECT_FLOAT_EQ(c.value(*moved), c.end);
        EXPECT_FALSE(moved->moving());
    }
}

TEST_F(ActionTest, StepsWithoutLengthRunInOneFrameInOrder) {
    // The callback writes `e` only because `show(false)` came before it, and `g` is written though
    // `removeSelf` has taken the node out.
    node->run(seq(note("a"), place({3, 4}), show(false), seq(note("b"), delay(0)),
                  together(note("c"), note("d")),
                  callWith([this](Node& n) { log += n.visible() ? "?" : "e"; }), delay(0.1f), note("f"),
                  removeSelf(), note("g")));
    EXPECT_EQ(log, "") << "not from within run";
    frames();
    EXPECT_EQ(log, "abcde");
    EXPECT_EQ(node->position(), (Vec2{3, 4}));
    frames(3);
    EXPECT_EQ(log, "abcdefg");
    EXPECT_EQ(node->parent(), nullptr);
}

TEST_F(ActionTest, StoppingCancelsWhatWasToCome) {
    node->run(seq(delay(0.1f), note("late")));
    // `late` would be due within the ten frames, so its absence shows that the stop reaches the
    // other action too.
    node->run(seq(note("a"), call([this] { node->stopActions(); }), delay(0.1f), note("never")));
    frames(10);
    EXPECT_EQ(log, "a");
}

TEST_F(ActionTest, TogetherLastsAsLongAsItsLongestPart) {
    node->run(seq(together(seq(delay(0.1f), note("a")), moveBy(0.2f, {6, 0}), nullptr), note("b")));
    // Five frames are 0.167 s, past the delay but short of the move's 0.2 s, which the sixth
    // completes.
    frames(5);
    EXPECT_EQ(log, "a");
    frames(1);
    EXPECT_EQ(log, "ab");
}

TEST_F(ActionTest, Repeats) {
    node->run(repeat(2, seq(delay(0.1f), note("r"))));
    node->run(forever(note("")));  // must not hang the frame
    node->run(forever(rotateBy(0.66f, 360)));
    seconds(1);
    EXPECT_EQ(log, "rr");
    // After 1 s the second turn is 0.34 s old: 360 * 0.34 / 0.66 = 185 degrees. Time left over
    // from the first turn must go into the second, or the angle falls behind.
    EXPECT_NEAR(std::fmod(node->rotation(), 360), 360 * (1 - 0.66f) / 0.66f, 1);
    EXPECT_TRUE(node->moving());
}

TEST_F(ActionTest, ACallMayStartItsOwnActionAnew) {
    Own<Action> blink;
    // Captured by reference, for `blink` gets its value only after the closure is built. The first
    // two runs start anew before `.`, the third lets it through.
    blink = seq(delay(0.1f), call([&] {
                    log += "b";
                    if (log.size() < 3) node->run(blink);
                }),
                note("."));
    node->run(blink);
    frames(3);
    EXPECT_EQ(log, "b");
    frames(10);
    EXPECT_EQ(log, "bbb.");
    blink = nullptr;
}

}  // namespace
}  // namespace engine
