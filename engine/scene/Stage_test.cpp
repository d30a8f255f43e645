/*
 * Checks the stage by moving it on in whole frames: fitting, scene changes, pausing, callbacks
 * that remove their own node, repeatable pictures, forgotten textures and saved files. The tests
 * stand on StageTest, whose open brings a scene on stage with one step and whose frames and finger
 * then do what a window would. The expected counts rest on the order of work within a step: a
 * scene asked for by a timer is on stage when that step ends, while the answer to a capture needs
 * three steps when no window draws.
 */
#include "engine/scene/Stage.h"

#include "engine/assets/Files.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/loop/MainQueue.h"
#include "engine/loop/Notices.h"
#include "engine/loop/Random.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/Picture.h"
#include "engine/scene/StageTest.h"

namespace engine {
namespace {

TEST_F(StageTest, FitsTheDesignIntoTheFrame) {
    // Exact may scale the axes differently: 1920 / 1136 is about 1.690 and 1080 / 640 is 1.6875,
    // yet the corners of the frame still meet those of the design.
    struct {
        Size frame;
        Fit fit;
        Size size;
        Vec2 worldAtTopLeft, worldAtBottomRight;
    } const cases[] = {
        {{1136, 640}, Fit::FixedWidth, {1136, 640}, {0, 640}, {1136, 0}},
        {{1920, 1080}, Fit::Exact, {1136, 640}, {0, 640}, {1136, 0}},
        {{1024, 768}, Fit::FixedWidth, {1136, 852}, {0, 852}, {1136, 0}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.frame.width);
        stage().setFrame(c.frame);
        stage().setDesign({1136, 640}, c.fit);
        EXPECT_EQ(stage().size(), c.size);
        EXPECT_EQ(make<Layer>()->size(), c.size);
        for (auto [pixel, world] : {std::pair{Vec2{}, c.worldAtTopLeft},
                                    std::pair{Vec2{c.frame.width, c.frame.height}, c.worldAtBottomRight}}) {
            EXPECT_NEAR(stage().worldFrom(pixel).x, world.x, 1e-3);
            EXPECT_NEAR(stage().worldFrom(pixel).y, world.y, 1e-3);
        }
    }
}

TEST_F(StageTest, WhatFillsTheStageFollowsItsSize) {
    Scene& scene = open();
    const auto screen = make<Layer>();
    // The shade has no size of its own and follows the stage; the panel's size takes it out of the
    // fitting.
    const auto shade = make<ColourLayer>(Colour{}), panel = make<ColourLayer>(Colour{}, Size{300, 200});
    scene.add(screen);
    screen->add(shade);
    screen->add(panel);
    auto finger = make<TouchListener>();
    std::string heard;
    finger->began = [&](const Touch&) { return true; };
    finger->moved = [&](const Touch&) { heard += "moved "; };
    finger->cancelled = [&](const Touch&) { heard += "cancelled "; };
    screen->listen(finger);
    // The local listener hides the inherited function of the same name, hence this->. The touch is
    // claimed, so the change of frame has something to cancel.
    this->finger(TouchPhase::Began, {5, 5});

    // setDesign fits the layers again but posts nothing, so an observer may call it without being
    // called in a loop.
    notices().observe(&scene, kFrameChanged, [&] {
        stage().setDesign({1136, 640}, Fit::FixedWidth);
        heard += "fitted";
    });
    stage().setFrame({1024, 768});
    this->finger(TouchPhase::Moved, {6, 6});
    // The cancelling comes before the notice, and the move afterwards finds no touch under way, so
    // "moved" is not heard.
    EXPECT_EQ(heard, "cancelled fitted");
    for (const Node* node :
         {static_cast<Node*>(&scene), static_cast<Node*>(screen.get()), static_cast<Node*>(shade.get())})
        EXPECT_EQ(node->size(), (Size{1136, 852}));
    EXPECT_EQ(panel->size(), (Size{300, 200}));
}

TEST_F(StageTest, TheSceneChangesBetweenFramesAndTheOldOneGoesOnUntilThen) {
    auto& old = open();
    // Watches the old scene without keeping it alive.
    const Weak<Scene> oldScene(&old);
    auto next = make<Scene>();
    int ticks = 0;
    ticker().once(&old, "change", 0, [&](float) {
        stage().run(next);
        auto box = make<Node>();
        next->add(box);
        ticker().every(box.get(), "tick", 0, [&](float) { ++ticks; });
        EXPECT_TRUE(old.onStage());
        old.add(make<Node>());  // the handler goes on working
        EXPECT_FALSE(next->onStage());
    });
    // One step does it all: the timer runs the handler, the scene changes after the timers, and
    // the old scene is released at the end.
    frames();
    EXPECT_EQ(stage().scene(), next.get());
    EXPECT_FALSE(oldScene);
    EXPECT_EQ(ticks, 0) << "what was started off stage counts from entry";
    frames();
    EXPECT_EQ(ticks, 1);
}

// A screen that closes itself, or replaces the whole scene, in any kind of callback, and goes on working.
struct SelfRemovalTest : StageTest, testing::WithParamInterface<bool> {};

constexpr Notice<> kClose{"close"};

struct Screen : Layer {
    explicit Screen(bool replacesScene) : replacesScene(replacesScene) {}
    void close() {
        if (replacesScene)
            stage().run(make<Scene>());
        else
            removeFromParent();
        // Uses a member after the removal, which works only as long as the screen outlives its own
        // callback. The string is long so that its text lies on the heap, apart from the node.
        text += " closed";
        // In the update case this removes the observer from within the very post that is calling
        // it.
        notices().removeAll(this);
    }
    void update(float) override {
        if (closesInUpdate) notices().post(kClose);
    }
    bool replacesScene, closesInUpdate = false;
    std::string text = "a text that is too long for the string's own room";
};

TEST_P(SelfRemovalTest, InEveryKindOfCallback) {
    const std::pair<const char*, std::function<void(Screen&)>> callbacks[] = {
        {"timer", [](Screen& s) { ticker().every(&s, "t", 0, [&](float) { s.close(); }); }},
        {"action", [](Screen& s) { s.run(seq(call([&] { s.close(); }), delay(1))); }},
        {"action of a child",
         [](Screen& s) {
             auto child = make<Node>();
             s.add(child);
             // The action belongs to the child but closes the parent, so the node whose action is
             // running goes away with the tree above it.
             child->run(forever(together(call([&] { s.close(); }), delay(0))));
         }},
        {"post from its own update",
         [](Screen& s) {
             s.closesInUpdate = true;
             s.wantUpdates();
             notices().observe(&s, kClose, [&] { s.close(); });
         }},
        {"posted call", [](Screen& s) { mainQueue().post(Weak<Screen>(&s), [](Screen& t) { t.close(); }); }},
        {"end of a touch",
         [](Screen& s) {
             auto listener = make<TouchListener>();
             listener->began = [](const Touch&) { return true; };
             listener->ended = [&](const Touch&) { s.close(); };
             s.listen(listener);
             // The finger rests for a second before it goes down, which takes the new screen past
             // the 0.25 s in which it hears nothing.
             tap({10, 10});
         }},
        {"key",
         [](Screen& s) {
             s.onKey([&](int) { s.close(); });
             stage().releaseKey(kBackKey);
         }},
    };
    for (auto& [kind, arm] : callbacks) {
        SCOPED_TRACE(kind);
        auto& scene = open();
        auto screen = make<Screen>(GetParam());
        const Weak<Screen> weak = screen;
        scene.add(screen);
        // The test's own hold ends with this statement, once arm has returned; from then on the
        // screen must not be kept by anything left behind.
        arm(*std::exchange(screen, nullptr));
        frames(3);
        EXPECT_EQ(weak.get(), nullptr);
    }
}

// With false the screen removes itself, with true it replaces the whole scene; each callback is
// tried both ways.
INSTANTIATE_TEST_SUITE_P(CloseOrReplaceScene, SelfRemovalTest, testing::Bool());

TEST_F(StageTest, PausedEverythingStandsStill) {
    auto& scene = open();
    int calls = 0;
    ticker().every(&scene, "t", 0, [&](float) { ++calls; });
    scene.run(forever(call([&] { ++calls; })));
    stage().pause();
    frames(5);
    EXPECT_EQ(calls, 0);
    stage().resume();
    frames();
    // One call from the timer and one from the action: forever repeats an instant call once a
    // frame and doesn't spin within it.
    EXPECT_EQ(calls, 2);
}

TEST_F(StageTest, ABlockedFrameIsNotReplayed) {
    auto& scene = open();
    scene.run(moveTo(1, {30, 0}));
    stage().step(20);
    // The 20 s are cut to four frames, 4 / 30 s, and at 30 units a second that is 4 units.
    EXPECT_NEAR(scene.position().x, 4, 1e-3);
}

TEST_F(StageTest, ACallbackCannotStartAFrame) {
    auto& scene = open();
    int calls = 0;
    ticker().every(&scene, "t", 0, [&](float) {
        ++calls;
        // Returns at once, as a step is under way; otherwise the timer would call itself without
        // end.
        frames();
    });
    frames();
    EXPECT_EQ(calls, 1);
}

TEST_F(StageTest, TheSameSeedAndTheSameFramesGiveTheSamePicture) {
    const auto play = [] {
        // Both rounds start from an empty stage and the same seed, so neither inherits time, nodes
        // or random numbers from the other.
        stage().reset();
        dice().seed(7);
        auto& scene = open();
        for (int i = 0; i < 20; ++i) {
            auto plate = make<ColourLayer>(Colour{std::uint8_t(i * 12), 90, 40, 200}, Size{90, 60});
            plate->run(forever(
                seq(callWith([](Node& n) {
                        // Values in braces are worked out from left to right, so x takes the first
                        // random number and y the second, whatever the compiler.
                        n.run(moveTo(0.3f, {float(dice().between(0, 1000)), float(dice().between(0, 600))}));
                    }),
                    rotateBy(0.31f, 77))));
            scene.add(plate);
        }
        frames(50);
        const std::string path = files().writable() + "frame.png";
        const auto canvas = makePictureCanvas(stage().frame());
        stage().draw(*canvas);
        EXPECT_TRUE(canvas->save(path));
        return files().read(path);
    };
    const std::string first = play(), second = play();
    EXPECT_GT(first.size(), 1000u);
    // Compared as a plain truth, so that a failure doesn't print two whole image files.
    EXPECT_TRUE(first == second);
}

TEST_F(StageTest, APictureThatNobodyShowsAnyMoreIsForgottenAfterSomeSeconds) {
    auto picture = make<Picture>();
    picture->show(sheets().plate("flag", {30, 20}));
    open().add(picture);
    // Weak pointers, so the test itself keeps neither texture. The flag is also held by the
    // picture on stage, the text by nobody who shows it.
    const std::weak_ptr<Texture> shown = picture->frame()->texture, text = renderText("军旗", {}, 1);
    frames();
    EXPECT_FALSE(text.expired());
    seconds(10);
    EXPECT_TRUE(text.expired());
    EXPECT_FALSE(shown.expired());
    // Takes the picture off the stage and gives up the test's hold on it in one statement.
    std::exchange(picture, nullptr)->removeFromParent();
    frames(2);
    EXPECT_FALSE(shown.expired()) << "the next screen may want it";
    seconds(10);
    EXPECT_TRUE(shown.expired());
}

TEST_F(StageTest, SavesATreeThatIsNotOnStage) {
    const std::string path = files().writable() + "turned.jpg";
    auto tree = make<Node>();
    tree->add(make<ColourLayer>(Colour{200, 0, 0, 255}, Size{30, 10}));
    tree->setRotation(90);
    tree->setPosition({0, 30});
    EXPECT_TRUE(stage().save(*tree, {10, 30}, path));
    const auto saved = sheets().file(path);
    ASSERT_TRUE(saved);
    // The file has the size passed to save, not one measured from the tree.
    EXPECT_EQ(saved->size(), (Size{10, 30}));
    // A missing folder is not made; save reports the failure by its result.
    EXPECT_FALSE(stage().save(*tree, {10, 30}, files().writable() + "missing/turned.jpg"));
}

TEST_F(StageTest, CapturesWithoutAWindowAndTellsOnlyTheLiving) {
    const std::string shot = files().writable() + "shot.png",
                      impossible = files().writable() + "missing/shot.png";
    open().add(make<ColourLayer>(Colour{200, 0, 0, 255}));

    std::vector<std::pair<bool, std::string>> told;
    const auto tell = [&](bool done, const std::string& path) { told.emplace_back(done, path); };
    auto owner = make<Ref>(), gone = make<Ref>();
    stage().capture(shot, owner.get(), tell);
    stage().capture(impossible, owner.get(), tell);
    // The same file is asked for twice, but this owner is gone before the first step, so the path
    // is told once.
    stage().capture(shot, gone.get(), tell);
    gone = nullptr;
    EXPECT_TRUE(told.empty());
    // The first step marks the requests, the second draws and saves them, the third delivers the
    // answers. The failed one is told too, with false.
    frames(3);
    EXPECT_EQ(told, (std::vector<std::pair<bool, std::string>>{{true, shot}, {false, impossible}}));
    EXPECT_FALSE(files().read(shot).empty());
}

}  // namespace
}  // namespace engine
