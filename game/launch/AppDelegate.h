// The client from its first moment to its last. The program opens a window, and then only passes on what happens to the
// app:
//
//     AppDelegate app;
//     app.applicationDidFinishLaunching();
//     while (window->frame()) { ... }             // and the next two, as the player leaves and comes back
#pragma once

#include <optional>

#include "game/launch/GlobalEventListener.h"
#include "game/launch/TokenRenewal.h"

namespace game {

class AppDelegate {
public:
    AppDelegate();
    AppDelegate(const AppDelegate&) = delete;
    AppDelegate& operator=(const AppDelegate&) = delete;
    ~AppDelegate();

    void applicationDidFinishLaunching();  // the frame's size is known
    void applicationDidEnterBackground();
    void applicationWillEnterForeground();

    static bool initOrvo();                 // the account, pay and share services
    static void NotifyCancelDownLoadAPK();  // the player doesn't want the new version that is being loaded
    static void NotifyRequestVipInfo();

private:
    std::optional<GlobalEventListener> accountEvents_;
    TokenRenewal tokens_;
};

}  // namespace game
