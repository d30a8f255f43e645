// Where the library begins: the client in a window, or as a picture.
#include <SDL_filesystem.h>
#include <SDL_main.h>

#include <cstdio>
#include <cstdlib>

#include "app/LocalPlay.h"
#include "engine/assets/Files.h"
#include "engine/loop/Clock.h"
#include "engine/scene/Stage.h"
#include "engine/window/Window.h"
#include "game/board/watch/GameWatch.h"
#include "game/client/OnlineClient.h"
#include "game/client/Screens.h"
#include "game/shell/launch/AppDelegate.h"

namespace {

constexpr const char* kUsage =
    "zozuv                     plays in a window\n"
    "zozuv --servers local     the same against servers of its own, without the real ones\n"
    "zozuv --watch 4           shows a game between simple opponents, two or four of them\n"
    "zozuv --shot FILE.png     saves what the window would show; needs no display\n"
    "      --frame 1920x1080   size in pixels (1136x640)\n"
    "      --after 2.5         seconds to play before the shot (3)\n";

struct Options {
    std::string shot;
    engine::Size frame{1136, 640};
    float after = 3;
    int watch = 0;  // players
    bool local = false;
};

std::optional<Options> read(std::span<char*> words) {
    Options options;
    for (std::size_t i = 0; i < words.size(); i += 2) {
        const std::string_view name = words[i];
        if (i + 1 == words.size()) return {};
        const char* value = words[i + 1];
        if (name == "--shot") {
            options.shot = value;
        } else if (name == "--after") {
            options.after = std::strtof(value, nullptr);
        } else if (name == "--watch" && (value == std::string_view("2") || value == std::string_view("4"))) {
            options.watch = value[0] - '0';
        } else if (name == "--servers" && value == std::string_view("local")) {
            options.local = true;
        } else if (name != "--frame" ||
                   std::sscanf(value, "%fx%f", &options.frame.width, &options.frame.height) != 2 ||
                   options.frame.width < 1 || options.frame.height < 1) {
            return {};
        }
    }
    return options;
}

bool shoot(const Options& options) {
    engine::dice().seed(1);  // the same picture every time
    engine::stage().setFrame(options.frame);
    std::optional<app::LocalPlay> servers;
    if (options.local) servers.emplace();
    game::AppDelegate app;
    app.applicationDidFinishLaunching();
    if (options.watch) game::watchGame(options.watch);
    return engine::savePicture(options.shot, options.after);
}

bool play(const Options& options) {
    if (char* own = SDL_GetPrefPath(nullptr, "zozuv")) {
        engine::files().setWritable(own);
        SDL_free(own);
    }
    const auto window = engine::Window::open("RuRuzOziZe", options.frame);
    if (!window) return false;
    std::optional<app::LocalPlay> servers;
    if (options.local) servers.emplace();
    game::AppDelegate app;
    app.applicationDidFinishLaunching();
    if (options.watch) game::watchGame(options.watch);
    while (window->frame()) {
    }
    engine::stage().reset();
    return true;
}

}  // namespace

extern "C" DECLSPEC int SDL_main(int count, char* words[]) {
    const auto options = read({words + 1, std::size_t(count - 1)});
    if (!options) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    game::useClient(std::make_unique<game::OnlineClient>());
    game::installScreens();
    return (options->shot.empty() ? play(*options) : shoot(*options)) ? EXIT_SUCCESS : EXIT_FAILURE;
}
