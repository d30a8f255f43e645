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
#include "game/screens/log/DebugPanel.h"

namespace game {

class AppDelegate {
public:
    AppDelegate();
    AppDelegate(const AppDelegate&) = delete;
    AppDelegate& operator=(const AppDelegate&) = delete;
    ~AppDelegate();

    // For development builds, before the launch: the latest log lines are kept, and shown as soon as there is an error.
    void watchLog() { debugInfo_ = engine::make<DebugInfo>(); }

    void applicationDidFinishLaunching();  // the frame's size is known
    void applicationDidEnterBackground();
    void applicationWillEnterForeground();

    // --- What `watchLog` shows. Without it there is nothing to be shown or closed.
    void onLoggerCallback(int level, const std::string& text);
    void closeDebugPanel();

    static bool initOrvo();                 // the account, pay and share services
    static void NotifyCancelDownLoadAPK();  // the player doesn't want the new version that is being loaded
    static void NotifyRequestVipInfo();

private:
    void hearLog();

    std::optional<GlobalEventListener> accountEvents_;
    TokenRenewal tokens_;
    engine::Own<DebugInfo> debugInfo_;
};

}  // namespace game
