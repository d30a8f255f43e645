// The client from its first moment to its last. The program opens a window, says what the client consists of,
// and then only passes on what happens to the app:
//
//     useClient(std::make_unique<Zozuv>());
//     AppDelegate app;
//     app.applicationDidFinishLaunching();
//     while (window->frame()) { ... }             // and the next two, as the player leaves and comes back
#pragma once

#include <optional>

#include "game/shell/scenes/GlobalEventListener.h"

namespace game {

class AppDelegate {
public:
    AppDelegate() { accountEvents_.emplace(); }
    AppDelegate(const AppDelegate&) = delete;
    AppDelegate& operator=(const AppDelegate&) = delete;
    ~AppDelegate();

    void applicationDidFinishLaunching();  // the frame's size is known
    void applicationDidEnterBackground();
    void applicationWillEnterForeground();

private:
    std::optional<GlobalEventListener> accountEvents_;
};

}  // namespace game
