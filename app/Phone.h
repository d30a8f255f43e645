// The phone around the client, or this desktop in its place.
//
//     app::startDesktop({1136, 640});          // before the client starts; a phone's app has answered already
//     app::connectPhone(*window, client);
//
// What happens to the phone's app, its class ActivityMain tells:
//
//     notifyForeground(boolean)                // the player is back, or (false) leaves for another app
//     notifyKeyboardHeight(int)                // how many pixels the keyboard covers; 0 when it is away
#pragma once

#include <filesystem>

#include "engine/window/Window.h"

namespace game {
class AppDelegate;
}

namespace app {

// Answers in the place of the Java side where there is none, and hands over the same folders. They lie below the one
// that is named, or at the user's usual places.
void startDesktop(engine::Size screen, const std::filesystem::path& folder = {});

// From here on the client hears when the player leaves and returns, its field stays above the phone's keyboard, it
// vibrates, and the engine's warnings go to the game's log.
void connectPhone(engine::Window& window, game::AppDelegate& client);

}  // namespace app
