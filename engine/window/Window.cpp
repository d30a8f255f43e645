#include "engine/window/Window.h"

#include <SDL.h>

#include <cmath>
#include <cstring>

#include "engine/assets/Log.h"
#include "engine/draw/SdlCanvas.h"
#include "engine/media/Device.h"
#include "engine/media/Http.h"
#include "engine/media/Keyboard.h"
#include "engine/media/Sound.h"
#include "engine/scene/Stage.h"
#include "engine/window/SystemDevice.h"

namespace engine {
namespace {

using SdlWindow = std::unique_ptr<SDL_Window, SdlDelete<SDL_DestroyWindow>>;

// Without a display the library would rather play into the void, for ever, than say so.
bool openDisplay() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    if (SDL_GetHint(SDL_HINT_VIDEODRIVER) || SDL_GetCurrentVideoDriver() != std::string_view("offscreen"))
        return true;
    SDL_SetError("there is no display");
    return false;
}

// Ctrl+C and its like.
void edit(SDL_Keycode letter) {
    switch (letter) {
        case SDLK_a:
            keyboard().move(CaretStep::Start);
            return keyboard().move(CaretStep::End, true);
        case SDLK_c:
        case SDLK_x: {
            const std::string selected = keyboard().selection();
            if (selected.empty()) return;
            SDL_SetClipboardText(selected.c_str());
            if (letter == SDLK_x) keyboard().erase();
            return;
        }
        case SDLK_v: {
            const std::unique_ptr<char, SdlDelete<SDL_free>> copied(SDL_GetClipboardText());
            return keyboard().type(copied.get());
        }
    }
}

void press(const SDL_Keysym& key) {
    static const std::unordered_map<SDL_Keycode, CaretStep> steps{
        {SDLK_LEFT, CaretStep::Left}, {SDLK_RIGHT, CaretStep::Right}, {SDLK_UP, CaretStep::Up},
        {SDLK_DOWN, CaretStep::Down}, {SDLK_HOME, CaretStep::Start},  {SDLK_END, CaretStep::End}};
    if (!keyboard().isOpen()) return;
    if (key.mod & (KMOD_CTRL | KMOD_GUI)) return edit(key.sym);
    if (const auto step = steps.find(key.sym); step != steps.end())
        return keyboard().move(step->second, key.mod & KMOD_SHIFT);
    if (key.sym == SDLK_BACKSPACE) keyboard().erase();
    if (key.sym != SDLK_DELETE) return;
    if (keyboard().selection().empty()) keyboard().move(CaretStep::Right, true);
    if (!keyboard().selection().empty()) keyboard().erase();
}

// As on a phone, the back key first puts the keyboard away.
void release(SDL_Keycode key) {
    const bool back = key == SDLK_ESCAPE || key == SDLK_AC_BACK;
    const bool enter = key == SDLK_RETURN || key == SDLK_KP_ENTER;
    if (keyboard().isOpen()) {
        if (back || enter) keyboard().close();
    } else if (back) {
        stage().releaseKey(kBackKey);
    }
}

Renderer rendererOf(SDL_Window* window) {
    return Renderer(SDL_CreateRenderer(window, -1, 0));  // the fastest that works
}

Surface turnBack(const SDL_Surface& upright) {
    constexpr int kBytes = 3;  // a pixel
    Surface level(SDL_CreateRGBSurfaceWithFormat(0, upright.h, upright.w, 24, upright.format->format));
    if (!level) return nullptr;
    for (int y = 0; y < level->h; ++y)
        for (int x = 0; x < level->w; ++x)
            std::memcpy(
                static_cast<char*>(level->pixels) + y * level->pitch + kBytes * x,
                static_cast<const char*>(upright.pixels) + x * upright.pitch + kBytes * (upright.w - 1 - y),
                kBytes);
    return level;
}

// Shows the stage as it lies, or turned by a quarter so that what was drawn for an upright phone can be read.
class WindowCanvas : public SdlCanvas {
public:
    using SdlCanvas::SdlCanvas;
    bool turned = false;
    float left = 0;  // of what it shows then

    // A window has one renderer at a time. A phone may have none to give just now.
    bool renew(SDL_Window* window) {
        setRenderer(nullptr);
        setRenderer(rendererOf(window));
        return renderer() != nullptr;
    }

    void setView(Size frame, const Transform& worldToFrame) override {
        const Transform quarter{0, 1, -1, 0, frame.height, 0};
        const SDL_Rect part{int(left), 0, int(frame.height), int(frame.width)};
        SDL_RenderSetViewport(renderer(), turned ? &part : nullptr);
        SdlCanvas::setView(frame, turned ? quarter * worldToFrame : worldToFrame);
    }
    // What is kept lies as on a phone.
    Surface shot() override {
        Surface shown = SdlCanvas::shot();
        return shown && turned ? turnBack(*shown) : std::move(shown);
    }
};

// Without its frame.
SDL_Rect placeOf(SDL_Window* window) {
    SDL_Rect place{};
    SDL_GetWindowPosition(window, &place.x, &place.y);
    SDL_GetWindowSize(window, &place.w, &place.h);
    return place;
}

// In the middle of the desktop, and no larger than fits there with its frame.
SDL_Rect uprightPlace(SDL_Window* window) {
    const SDL_Rect level = placeOf(window);
    SDL_Rect room{0, 0, level.h, level.w};
    SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &room);
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
    const float fits = std::min({1.f, float(room.h) / float(level.w), float(room.w) / float(level.h)});
    const int width = int(float(level.h) * fits), height = int(float(level.w) * fits);
    return {room.x + (room.w - width) / 2, room.y + (room.h - height) / 2, width, height};
}

double now() {
    return double(SDL_GetPerformanceCounter()) / double(SDL_GetPerformanceFrequency());
}

}  // namespace

struct Window::State {
    SdlWindow window;
    WindowCanvas canvas;
    double last = now(), due = last;
    bool fingerDown = false, inBackground = false, away = false;
    bool upright = false;
    static constexpr float kWidest = 0.75f;  // of its height
    std::optional<SDL_Rect> level{};         // where the window lay before it was turned, too
    std::function<void(bool)> whenAway{};

    Size pixels() const {
        int width = 0, height = 0;
        SDL_GetRendererOutputSize(canvas.renderer(), &width, &height);
        return {float(width), float(height)};
    }

    // The stage's frame. In a window that is wide nonetheless, what is upright stands in the middle.
    Size frame() {
        const Size shown = pixels();
        canvas.turned = upright;
        if (!upright) return shown;
        const float width = std::min(shown.width, std::floor(shown.height * kWidest));
        canvas.left = std::floor((shown.width - width) / 2);
        return {shown.height, width};
    }

    // The mouse counts in points of the window, which on some displays are larger than pixels.
    void touch(TouchPhase phase, int x, int y) const {
        int width = 1, height = 1;
        SDL_GetWindowSize(window.get(), &width, &height);
        const Size shown = pixels();
        const Vec2 at{float(x) * shown.width / float(width), float(y) * shown.height / float(height)};
        stage().touch(phase, canvas.turned ? Vec2{at.y, stage().frame().height + canvas.left - at.x} : at);
    }

    // The window's state counts, not its events: it is hidden and shown several times while it opens.
    void noticeAway() {
        const bool hidden = SDL_GetWindowFlags(window.get()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
        const bool now = inBackground || hidden;
        if (std::exchange(away, now) != now && whenAway) whenAway(now);
    }

    void hear(const SDL_Event& event) {
        switch (event.type) {
            case SDL_QUIT:
                return stage().end();
            case SDL_RENDER_DEVICE_RESET:  // a phone takes the graphics from who is away, and all that was made with them
                return void(canvas.renew(window.get()));
            case SDL_MOUSEBUTTONDOWN:
                if (event.button.button != SDL_BUTTON_LEFT) return;
                fingerDown = true;
                return touch(TouchPhase::Began, event.button.x, event.button.y);
            case SDL_MOUSEMOTION:
                if (fingerDown) touch(TouchPhase::Moved, event.motion.x, event.motion.y);
                return;
            case SDL_MOUSEBUTTONUP:
                if (event.button.button != SDL_BUTTON_LEFT || !fingerDown) return;
                fingerDown = false;
                return touch(TouchPhase::Ended, event.button.x, event.button.y);
            case SDL_TEXTINPUT:
                return keyboard().type(event.text.text);
            case SDL_TEXTEDITING:
                return keyboard().compose(event.edit.text);
            case SDL_TEXTEDITING_EXT:
                keyboard().compose(event.editExt.text);
                return SDL_free(event.editExt.text);
            case SDL_APP_WILLENTERBACKGROUND:
                inBackground = true;
                return noticeAway();  // at once, for a phone stops the program as it waits for the next event
            case SDL_APP_DIDENTERFOREGROUND:
                inBackground = false;
                return;
            case SDL_SENSORUPDATE:  // along the phone's own axes, the longer of which lies across the picture
                return notices().post(kTilted, {event.sensor.data[1] / SDL_STANDARD_GRAVITY,
                                                -event.sensor.data[0] / SDL_STANDARD_GRAVITY});
            case SDL_KEYDOWN:
                return press(event.key.keysym);
            case SDL_KEYUP:
                return release(event.key.keysym.sym);
        }
    }
};

std::unique_ptr<Window> Window::open(const std::string& title, Size pixels, Extent extent) {
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else a long composition is cut
    SdlWindow window;
    Renderer renderer;
    if (openDisplay()) {
        constexpr std::pair<SDL_GLattr, int> kBits[] = {{SDL_GL_RED_SIZE, 8},    {SDL_GL_GREEN_SIZE, 8},
                                                        {SDL_GL_BLUE_SIZE, 8},   {SDL_GL_ALPHA_SIZE, 8},
                                                        {SDL_GL_DEPTH_SIZE, 24}, {SDL_GL_STENCIL_SIZE, 8}};
        for (const auto& [part, bits] : kBits) SDL_GL_SetAttribute(part, bits);
        window.reset(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                      int(pixels.width), int(pixels.height),
                                      SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                                          (extent == WholeScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0)));
    }
    if (window) renderer = rendererOf(window.get());
    if (!renderer) {
        warn(std::string("no window: ") + SDL_GetError());
        window.reset();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return nullptr;
    }
    SDL_StopTextInput();  // until a text field asks for it
    useSound(makeSpeakers());
    useHttp(makeWeb());
    useDevice(std::make_unique<SystemDevice>());
    auto state = std::unique_ptr<State>(new State{std::move(window), WindowCanvas(std::move(renderer))});
    stage().setFrame(state->frame());
    return std::unique_ptr<Window>(new Window(std::move(state)));
}

Window::Window(std::unique_ptr<State> state) : state_(std::move(state)) {}

Window::~Window() {
    useSound(nullptr);
    useHttp(nullptr);
    useDevice(nullptr);
    state_.reset();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::turn(bool upright) {
    State& state = *state_;
    SDL_Window* window = state.window.get();
    const auto flags = SDL_GetWindowFlags(window);
    if (flags & SDL_WINDOW_FULLSCREEN) return;
    state.upright = upright;
    if (state.level.has_value() == upright || flags & SDL_WINDOW_MAXIMIZED) return;
    const SDL_Rect next = upright ? uprightPlace(window) : *state.level;
    state.level = upright ? std::optional(placeOf(window)) : std::nullopt;
    SDL_SetWindowSize(window, next.w, next.h);
    SDL_SetWindowPosition(window, next.x, next.y);
}

void Window::whenAway(std::function<void(bool away)> call) {
    state_->whenAway = std::move(call);
}

void Window::tellAway(bool away) {
    SDL_Event event{};
    event.type = away ? SDL_APP_WILLENTERBACKGROUND : SDL_APP_DIDENTERFOREGROUND;
    SDL_PushEvent(&event);
}

bool Window::frame() {
    State& state = *state_;
    // Nothing is seen of an event before the next frame, and who waits for one wakes the phone every millisecond.
    SDL_Delay(Uint32(std::max(0., std::ceil((state.due - now()) * 1000))));
    for (SDL_Event event; SDL_PollEvent(&event);) state.hear(event);
    state.noticeAway();

    const double time = now();
    const bool canDraw = state.canvas.renderer() || state.canvas.renew(state.window.get());
    if (canDraw) stage().setFrame(state.frame());
    stage().step(float(time - std::exchange(state.last, time)));
    state.due = std::max(state.due + stage().interval(), time);
    if (canDraw && !stage().paused()) {
        stage().draw(state.canvas);
        SDL_RenderPresent(state.canvas.renderer());
    }
    return !stage().ended();
}

bool savePicture(const std::string& path, float afterSeconds) {
    const int frames = std::max(1, int(std::lround(afterSeconds / stage().interval())));
    for (int i = 0; i < frames && !stage().ended(); ++i) stage().step(stage().interval());
    const auto canvas = makePictureCanvas(stage().frame());
    stage().draw(*canvas);
    return canvas->save(path);
}

}  // namespace engine
