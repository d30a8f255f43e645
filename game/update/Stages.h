// What is kept up to date, in this order: the program, its configuration, its resources.
#pragma once

#include <filesystem>

#include "game/update/Download.h"

namespace game {

struct Stage {
    const char* name;  // in the service's list
    const char* file;  // how what it loads ends
    std::filesystem::path (*folder)();
    VersionNumber (*current)();
    // Takes a file that is proven, and keeps all as it was when it answers with an error.
    UpdateError (*install)(const std::filesystem::path& file, const Release& release);
};

extern const Stage kApplication, kConfiguration, kResources;

}  // namespace game
