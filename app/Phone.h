// The phone around the client, or this desktop in its place.
//
//     const bool isDesktop = app::startDesktop({1136, 640});     // false: a phone's app has answered already
//     app::findFiles();
//     app::connectPhone(*window, client);
//
// Before it calls `SDL_main`, a phone's app hands over its Java machine (host/jni/JavaMachine.h) and its folders. Its class
// ZKGDir names that of the packaged files (assets/ of the build) and others, SorvHelper that of the player's files:
//
//     setAppPath(String), setWritablePath(String), setCachePath(String), setSDPath(String)
//     String GetSaveFilePath()
//
// What happens to it, its class ActivityMain tells:
//
//     notifyForeground(boolean)                // the player is back, or (false) leaves for another app
//     notifyKeyboardHeight(int)                // how many pixels the keyboard covers; 0 when it is away
//
// It ends the client before it ends itself: it asks for the end (SDL_QUIT), and waits until `SDL_main` has come back.
#pragma once

#include <filesystem>

#include "engine/window/Window.h"

namespace game {
class AppDelegate;
}

namespace app {

// Answers in the place of the Java side where there is none, and hands over the same folders. They lie below the one
// that is named, or at the user's usual places. False where there is one.
bool startDesktop(engine::Size screen, const std::filesystem::path& folder = {});

// From here on packaged files and the player's own are where the Java side has said.
void findFiles();

// From here on the client hears when the player leaves and returns, its field stays above the phone's keyboard, it
// vibrates, and the engine's warnings go to the game's log.
void connectPhone(engine::Window& window, game::AppDelegate& client);

}  // namespace app
