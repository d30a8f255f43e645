// What the player says at a table goes to all who sit there, unless he has only just said something.
//
//     if (!talk_.say(text)) showTips(...);
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace game {

class TableTalk {
public:
    bool say(const std::string& text);

private:
    std::optional<std::uint64_t> last_;
};

}  // namespace game
