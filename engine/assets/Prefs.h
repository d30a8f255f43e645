// Small yes-or-no memories of the player's device ("has seen the hint"), each with an answer for the first
// time.
#pragma once

#include <string_view>

namespace engine {

struct Prefs {
    static bool truth(std::string_view key, bool unlessStored);
    static void set(std::string_view key, bool value);  // stored at once
};

}  // namespace engine
