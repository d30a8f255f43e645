// Small memories of the player's device: whether he has seen a hint, and which notice was the last. Each has an answer
// for the first time.
#pragma once

#include <string_view>

#include "engine/base/Value.h"

namespace engine {

struct Prefs {
    static bool truth(std::string_view key, bool unlessStored);
    static std::int64_t number(std::string_view key);  // 0 unless stored
    static void set(std::string_view key, const Value& value);  // stored at once
};

}  // namespace engine
