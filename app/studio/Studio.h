// The client with its servers in one program, for who looks at its screens as a player would. The player has logged in
// before, and owns what the servers give to everybody.
//
//     Studio studio;
//     studio.logIn();
//     for (...) {
//         studio.clear();                        // whatever happened before leaves nothing behind
//         studio.enter(state.manner.from);
//         state.open();
//         studio.play(state.manner.after);       // seconds, at once
//     }
#pragma once

#include <optional>

#include "clocks/TestClock.h"
#include "game/launch/AppDelegate.h"
#include "game/shell/screens/Pictures.h"
#include "localserver/LocalServer.h"

namespace app {

class Studio {
public:
    Studio();
    Studio(const Studio&) = delete;
    ~Studio();

    void logIn();
    void clear();
    static void enter(game::From from);
    void play(float seconds);
    std::chrono::milliseconds patience{1};  // of the real time, each frame: for what other threads do
    localserver::LocalServer& servers() { return servers_; }

private:
    void leaveTable();
    void beginDay();
    void renewPlayer();

    localserver::LocalServer servers_{localserver::readPlayedWorld()};
    game::AppDelegate client_;
    // Once he is in, time goes with the frames. An answer that is awaited in vain would else end in a later state.
    std::optional<clocks::TestClock> clock_;
};

}  // namespace app
