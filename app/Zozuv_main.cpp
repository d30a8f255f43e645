// Where the library begins: the client in a window, or as a picture.
#include <SDL_main.h>

#include <cstdio>
#include <cstdlib>
#include <thread>

#include "app/Phone.h"
#include "app/Servers.h"
#include "engine/assets/Files.h"
#include "engine/loop/Random.h"
#include "engine/scene/Stage.h"
#include "engine/window/Window.h"
#include "game/board/watch/GameWatch.h"
#include "game/launch/AppDelegate.h"
#include "game/playing/Playing.h"
#include "game/settings/MyUserDefault.h"
#include "sdk/IOrvoAccountService.h"

namespace {

using OBase::OrvoPlatform;

// The sizes and seconds in brackets repeat the defaults in Options, and must change with them.
constexpr const char* kUsage =
    "zozuv                       plays in a window\n"
    "      --servers FILE        on other servers than the real ones; `localserver` writes such a file\n"
    "      --as lurvi|zank       logs in by itself with that service, as after an earlier login\n"
    "      --watch 2|4           shows a game between so many simple opponents\n"
    "      --shot FILE.png       saves what the window would show; needs no display\n"
    "      --frame 1920x1080     size in pixels (1136x640)\n"
    "      --after 2.5           seconds to play before the shot (3)\n"
    "With ZOZUV_LOG=1 it also prints what goes to the log file.\n";

// What holds when nothing is said. An empty shot means a window, empty servers the real ones, and
// a watch of 0 no game to watch.
struct Options {
    std::string servers, shot;
    OrvoPlatform account = OrvoPlatform::None;
    engine::Size frame{1136, 640};
    float after = 3;
    int watch = 0;  // players
};

// Words come in pairs of a name and its value. Anything unknown gives no options at all, and the
// caller prints the usage.
std::optional<Options> read(std::span<char*> words) {
    Options options;
    for (std::size_t i = 0; i < words.size(); i += 2) {
        const std::string_view name = words[i];
        // A name without a value: in "--shot a.png --after" the third word is the last, so the
        // whole line is refused.
        if (i + 1 == words.size()) return {};
        const std::string value = words[i + 1];
        if (name == "--servers") {
            options.servers = value;
        } else if (name == "--as" && (value == "lurvi" || value == "zank")) {
            // Only two values get here. Any other falls through to the last branch, which refuses
            // every name but --frame.
            options.account = value == "zank" ? OrvoPlatform::Zank : OrvoPlatform::Lurvi;
        } else if (name == "--watch" && (value == "2" || value == "4")) {
            // The digit's own number, '4' - '0' = 4.
            options.watch = value[0] - '0';
        } else if (name == "--shot") {
            options.shot = value;
        } else if (name == "--after") {
            options.after = std::strtof(value.c_str(), nullptr);
        } else if (name != "--frame" ||
                   std::sscanf(value.c_str(), "%fx%f", &options.frame.width, &options.frame.height) != 2 ||
                   options.frame.width < 1 || options.frame.height < 1) {
            return {};
        }
    }
    return options;
}

// The servers must be chosen before launch. The login and the game to watch come after it, since
// they need a running client.
bool start(game::AppDelegate& app, const Options& options) {
    if (!options.servers.empty() && !app::useServers(options.servers)) {
        std::fprintf(stderr, "%s names no servers\n", options.servers.c_str());
        return false;
    }
    app.applicationDidFinishLaunching();
    if (options.account != OrvoPlatform::None) {
        // Consent is set as if he had ticked the box, for nobody is there to do it.
        game::MyUserDefault::sharedUserDefault().setIsAgreeLoginPrivacy(true);
        NOrvo::FindService<NOrvo::IOrvoAccountService>()->Login(options.account);
    }
    if (options.watch) game::watchGame(options.watch);
    return true;
}

bool shoot(const Options& options) {
    engine::dice().seed(1);  // the same picture every time
    engine::stage().setFrame(options.frame);
    app::startDesktop(options.frame, engine::files().writable());
    game::AppDelegate app;
    if (!start(app, options)) return false;
    // Without servers of our own the picture can play its seconds by itself, as fast as it likes.
    if (options.servers.empty()) return engine::savePicture(options.shot, options.after);

    const float frame = engine::stage().interval();
    // Each step is followed by a sleep of the same length, so game time doesn't run ahead of real
    // time. With a step of 1/30 s, 3 seconds take about 90 rounds.
    for (float played = 0; played < options.after; played += frame) {  // servers take their time
        engine::stage().step(frame);
        std::this_thread::sleep_for(std::chrono::duration<float>(frame));
    }
    // The seconds are already played, so none are added.
    return engine::savePicture(options.shot, 0);
}

bool play(const Options& options) {
    const bool isDesktop = app::startDesktop(options.frame);
    app::findFiles();
    const auto window = engine::Window::open("RuRuzOziZe", options.frame,
                                             isDesktop ? engine::Window::Free : engine::Window::WholeScreen);
    if (!window) return false;
    // Declared after the window and so destroyed before it.
    game::AppDelegate app;
    app::connectPhone(*window, app);
    if (!start(app, options)) return false;
    while (window->frame()) window->turn(game::isPlayed(game::Play::FlipVariant));
    // The scene is let go while the client and the window still exist.
    engine::stage().reset();
    return true;
}

}  // namespace

// Exported under its plain C name, by which SDL's launcher finds it. The first word is the
// program's name and is skipped. A wrong command line gives 2, a failed run EXIT_FAILURE.
extern "C" DECLSPEC int SDL_main(int count, char* words[]) {
    const auto options = read({words + 1, std::size_t(count - 1)});
    if (!options) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    return (options->shot.empty() ? play(*options) : shoot(*options)) ? EXIT_SUCCESS : EXIT_FAILURE;
}
