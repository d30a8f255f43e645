/*
 * Drives a real Window on SDL's dummy drivers: each test pushes SDL events into the queue or
 * changes the window, runs frame() to have them handled, and then looks at what came out. Touches
 * and keys end up as strings in one list, filled by a listener on the open scene; other tests read
 * the stage's size, pixels or a saved picture. Nothing pushed is seen before the next frame(), so
 * the order of pushes, frames and expectations matters. The last test needs no window and compares
 * saved pictures of seeded scenes.
 */
#include "engine/window/Window.h"

#include <SDL.h>
#include <gmock/gmock.h>
#include <sys/resource.h>

#include "engine/assets/Files.h"
#include "engine/loop/Random.h"
#include "engine/media/Keyboard.h"
#include "engine/scene/Action.h"
#include "engine/scene/Picture.h"
#include "engine/scene/StageTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Opens a window of 1136 by 640 for each test and writes down what the open scene hears, such as
// "down 100,600". Coordinates are cut to whole numbers, so tests can compare exact strings.
struct WindowTest : StageTest {
    std::unique_ptr<Window> window;
    std::vector<std::string> heard;
    WindowTest() {
        // Both must be set before the window opens, since SDL chooses its drivers when it starts;
        // with the dummies the tests run without a screen or sound card.
        setenv("SDL_VIDEODRIVER", "dummy", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        window = Window::open("test", {1136, 640});
        auto listener = make<TouchListener>();
        const auto note = [this](std::string what) {
            return [this, what](const Touch& touch) {
                heard.push_back(what + std::to_string(int(touch.at.x)) + "," +
                                std::to_string(int(touch.at.y)));
                // True from the begin handler claims the finger.
                return true;
            };
        };
        listener->began = note("down "), listener->moved = note("to "), listener->ended = note("up ");
        listener->keyReleased = [this](int code) { heard.push_back("key " + std::to_string(code)); };
        open().listen(listener);
        stage().restFinger();
    }

    // SDL counts window ids up from 1, so this finds the window only while it is the first since
    // SDL's video started.
    static SDL_Window* only() { return SDL_GetWindowFromID(1); }
    static void mouse(SDL_EventType type, int x, int y, int button = SDL_BUTTON_LEFT) {
        SDL_Event event{};
        event.type = type;
        // A motion has no button of its own, only a mask of those held, so the button is written
        // just for presses and releases.
        if (type == SDL_MOUSEMOTION) {
            event.motion.x = x, event.motion.y = y;
        } else {
            event.button.x = x, event.button.y = y, event.button.button = Uint8(button);
        }
        // SDL copies the event into its queue, so the local one may go.
        SDL_PushEvent(&event);
    }
    static void key(SDL_EventType type, SDL_Keycode code, Uint16 with = KMOD_NONE) {
        SDL_Event event{};
        event.type = type;
        event.key.keysym.sym = code;
        event.key.keysym.mod = with;
        SDL_PushEvent(&event);
    }
};

// Window y runs down and stage y runs up: in a height of 640, 40 becomes 600 and 340 becomes 300.
// The motion before any press and the right button leave no trace in the list.
TEST_F(WindowTest, TheMouseIsAFingerAndEscapeGoesBack) {
    mouse(SDL_MOUSEMOTION, 5, 5);
    mouse(SDL_MOUSEBUTTONDOWN, 9, 9, SDL_BUTTON_RIGHT);
    mouse(SDL_MOUSEBUTTONDOWN, 100, 40);
    mouse(SDL_MOUSEMOTION, 200, 40);
    mouse(SDL_MOUSEBUTTONUP, 200, 340);
    key(SDL_KEYUP, SDLK_ESCAPE);
    EXPECT_TRUE(window->frame());
    EXPECT_THAT(heard, ElementsAre("down 100,600", "to 200,600", "up 200,300", "key 6"));
}

// While a field is open, Escape closes it and goes no further: the list of what the scene heard
// stays empty, unlike in the test above.
TEST_F(WindowTest, TypingGoesToTheOpenFieldAndEscapeClosesIt) {
    std::string text;
    keyboard().open(stage().scene(), {.typed = [&](std::string_view typed) { text += typed; },
                                      .erased = [&] { text += "<"; }});
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    strcpy(event.text.text, "旗");
    SDL_PushEvent(&event);
    key(SDL_KEYDOWN, SDLK_BACKSPACE);
    key(SDL_KEYUP, SDLK_ESCAPE);
    EXPECT_TRUE(window->frame());
    EXPECT_EQ(text, "旗<");
    EXPECT_FALSE(keyboard().isOpen());
    EXPECT_THAT(heard, ElementsAre());
}

// The text gathers the callbacks in order: "left" for the arrow, "left+" with Shift, then what
// Ctrl+C took from the selection and Ctrl+V typed back. Letters still being composed go to their
// own callback and never into the text.
TEST_F(WindowTest, ThePlayerEditsAsOnAnyDesktop) {
    std::string text, composed;
    keyboard().open(stage().scene(), {.typed = [&](std::string_view typed) { text += typed; },
                                      .composed = [&](std::string_view letters) { composed = letters; },
                                      .moved =
                                          [&](CaretStep step, bool selects) {
                                              text += step == CaretStep::Left ? "left" : "elsewhere";
                                              if (selects) text += "+";
                                          },
                                      .selected = [] { return "军旗"; }});
    SDL_Event letters{};
    letters.type = SDL_TEXTEDITING;
    strcpy(letters.edit.text, "jun qi");
    SDL_PushEvent(&letters);
    key(SDL_KEYDOWN, SDLK_LEFT);
    key(SDL_KEYDOWN, SDLK_LEFT, KMOD_LSHIFT);
    key(SDL_KEYDOWN, SDLK_c, KMOD_LCTRL);
    key(SDL_KEYDOWN, SDLK_v, KMOD_LCTRL);
    window->frame();
    EXPECT_EQ(composed, "jun qi");
    EXPECT_EQ(text, "leftleft+军旗");
}

TEST_F(WindowTest, ThePhonesKeyboardTakesTheFieldAlongAsItGoes) {
    bool closed = false;
    keyboard().open(stage().scene(), {.closed = [&] { closed = true; }});
    // A height of 0 before the keyboard has risen must not close the field; only the fall from 300
    // back to 0 does.
    keyboard().cover(0);
    keyboard().cover(300);
    EXPECT_FALSE(closed);
    keyboard().cover(0);
    EXPECT_TRUE(closed);
}

TEST_F(WindowTest, TheStageFollowsTheWindowsSize) {
    SDL_SetWindowSize(only(), 1280, 800);
    window->frame();
    EXPECT_EQ(stage().frame(), (Size{1280, 800}));
}

// Turned upright, the stage keeps its landscape shape and is drawn on its side, so a window of 400
// by 600 carries a stage of 600 by 400. Touches must be turned back the same way.
TEST_F(WindowTest, ItTurnsForWhatIsHeldUpright) {
    // Runs a frame first so that the change has taken effect, then gives the window's width and
    // height followed by the stage's.
    const auto sizes = [&] {
        window->frame();
        int width = 0, height = 0;
        SDL_GetWindowSize(only(), &width, &height);
        return std::vector{float(width), float(height), stage().frame().width, stage().frame().height};
    };
    SDL_SetWindowSize(only(), 600, 400);
    const auto expectTopLeftAt = [&](int x) {  // on the stage: top right in the window
        heard.clear();
        stage().restFinger();
        mouse(SDL_MOUSEBUTTONDOWN, x, 20);
        mouse(SDL_MOUSEBUTTONUP, x, 20);
        window->frame();
        // The press is 20 below the top and 10 from the right edge of the picture. Turned, these
        // become x 20 and y 10 in the frame, and the inverse leads from there to the stage.
        const Vec2 touched = stage().toFrame().inverse()({20, 10});
        const std::string at = std::to_string(int(touched.x)) + "," + std::to_string(int(touched.y));
        EXPECT_THAT(heard, ElementsAre("down " + at, "up " + at));
    };
    window->turn(true);
    EXPECT_THAT(sizes(), ElementsAre(400, 600, 600, 400));
    // 390 is 10 short of the window's width of 400.
    expectTopLeftAt(390);
    SDL_SetWindowSize(only(), 1200, 800);
    EXPECT_THAT(sizes(), ElementsAre(1200, 800, 800, 600)) << "upright in the middle";
    // The upright picture is 600 wide in a window of 1200, which leaves 300 on either side; its
    // right edge is at 900, and 890 is again 10 from it.
    expectTopLeftAt(890);
    window->turn(false);
    // Turning back restores the 600 by 400 from before the turn, whatever size the window was
    // given while upright.
    EXPECT_THAT(sizes(), ElementsAre(600, 400, 600, 400));
}

// As on a phone that stays lying.
TEST_F(WindowTest, OnAPhoneItIsTheWholeScreenAndStaysSo) {
    // The old window has to go first: a plain assignment would open the second while the first
    // still exists.
    window.reset();
    window = Window::open("test", {1136, 640}, Window::WholeScreen);
    SDL_Rect screen{};
    SDL_GetDisplayBounds(0, &screen);
    // Asking for upright changes nothing here: the stage keeps the screen's size, and the touch
    // below is expected at its own x and y, not turned.
    window->turn(true);
    window->frame();
    EXPECT_EQ(stage().frame(), (Size{float(screen.w), float(screen.h)}));
    const auto touched = [](int x, int y) {
        const Vec2 at = stage().toFrame().inverse()({float(x), float(y)});
        return std::to_string(int(at.x)) + "," + std::to_string(int(at.y));
    };
    mouse(SDL_MOUSEBUTTONDOWN, 100, 300);
    window->frame();
    EXPECT_THAT(heard, ElementsAre("down " + touched(100, 300)));
}

// A reset of the render device must bring the same picture back without the scene doing anything.
TEST_F(WindowTest, WhatAPhoneHasTakenWithTheGraphicsIsMadeAnew) {
    const auto plate = make<Picture>();
    plate->show(sheets().plate("plate", {2000, 2000}));
    open().add(plate);
    window->frame();
    const auto seen = [] {
        Uint32 pixel = 0;
        const SDL_Rect middle{500, 300, 1, 1};
        // SDL's RGB888 takes four bytes a pixel, hence the pitch of 4 for a single one.
        SDL_RenderReadPixels(SDL_GetRenderer(only()), &middle, SDL_PIXELFORMAT_RGB888, &pixel, 4);
        return pixel;
    };
    const Uint32 before = seen();
    EXPECT_NE(before, 0u);
    SDL_RenderSetScale(SDL_GetRenderer(only()), 0.001f, 0.001f);  // so it shows no more than a dead one
    window->frame();
    // The spoilt scale outlasts an ordinary frame, so the picture that returns below is owed to
    // the reset event.
    EXPECT_EQ(seen(), 0u);
    SDL_Event event{};
    event.type = SDL_RENDER_DEVICE_RESET;
    SDL_PushEvent(&event);
    window->frame();
    EXPECT_EQ(seen(), before);
}

// A captured picture must have the same bytes whether the window is upright or not.
TEST_F(WindowTest, WhatIsKeptLiesAsOnAPhone) {
    SDL_SetWindowSize(only(), 600, 400);
    stage().scene()->add(make<ColourLayer>(Colour{200, 0, 0, 255}, Size{100, 50}));
    const auto picture = [&](bool upright) {
        const std::string path = files().writable() + "kept.png";
        window->turn(upright);
        window->frame();
        stage().capture(path, stage().scene(), {});
        // One more frame runs before the file is read, so that a capture left to the next drawing
        // is in it.
        window->frame();
        return files().read(path);
    };
    const std::string level = picture(false);
    // Two empty reads would be equal, too, so this has to hold before the comparison means
    // anything.
    EXPECT_FALSE(level.empty());
    EXPECT_TRUE(level == picture(true));
}

// Hidden window and app behind others are two reasons for one state: the second adds no call, and
// the return is told only when both have ended.
TEST_F(WindowTest, TellsOnceWhenThePlayerLeavesAndReturns) {
    std::vector<bool> away;
    window->whenAway([&](bool now) { away.push_back(now); });
    // A frame after each change keeps them apart; the window reports from within frame().
    const auto then = [&](auto happens) {
        happens();
        window->frame();
    };
    window->frame();
    then([] { SDL_HideWindow(only()); });
    then([] { Window::tellAway(true); });
    then([] { SDL_ShowWindow(only()); });
    EXPECT_THAT(away, ElementsAre(true)) << "the app is still behind others";
    then([] { Window::tellAway(false); });
    EXPECT_THAT(away, ElementsAre(true, false));
}

TEST_F(WindowTest, SleepsThroughUntilTheFrameIsDue) {
    // Counts how often this thread gave up the processor by itself, as it does when it sleeps.
    // RUSAGE_THREAD exists on Linux.
    const auto sleeps = [] {
        rusage used{};
        getrusage(RUSAGE_THREAD, &used);
        return used.ru_nvcsw;
    };
    const auto start = SDL_GetTicks64();
    window->frame();
    const auto before = sleeps();
    constexpr int kFrames = 5;
    for (int i = 0; i < kFrames; ++i) window->frame();
    // Six frames, with the one before the count, take at least 130 ms, so the loop does wait.
    EXPECT_GE(SDL_GetTicks64() - start, 130u);
    // At most 25 switches for five frames: waking every millisecond would need far more.
    EXPECT_LE(sleeps() - before, 5 * kFrames);
}

TEST_F(WindowTest, ClosingTheWindowEndsTheProgram) {
    SDL_Event event{};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
    EXPECT_FALSE(window->frame());
    EXPECT_TRUE(stage().ended());
}

struct ShotTest : StageTest {};

// Position and turning both come from the dice, so the picture depends on the seed alone once the
// stage is reset.
TEST_F(ShotTest, TheSameSeedGivesTheSamePicture) {
    const auto shoot = [](std::uint32_t seed) {
        stage().reset();
        dice().seed(seed);
        auto scene = make<Scene>();
        for (int i = 0; i < 20; ++i) {
            auto piece = make<Picture>();
            piece->show(sheets().plate(std::to_string(i), {60, 40}));
            // Braces evaluate from left to right, so x is always drawn before y; in function
            // arguments the order would be open.
            piece->setPosition({float(dice().between(0, 1136)), float(dice().between(0, 640))});
            piece->run(forever(rotateBy(1, float(dice().between(30, 300)))));
            scene->add(piece);
        }
        stage().run(scene);
        const std::string path = files().writable() + "shot.png";
        EXPECT_TRUE(savePicture(path, 0.5f));
        return files().read(path);
    };
    const std::string first = shoot(1);
    EXPECT_TRUE(first == shoot(1));
    // Without this, a picture that is always blank would pass.
    EXPECT_FALSE(first == shoot(2));
}

}  // namespace
}  // namespace engine
