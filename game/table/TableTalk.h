// What the player says at a table goes to all who sit there, unless he has only just said something.
//
//     if (!talk_.say(text)) showTips(...);
#pragma once

#include <cstdint>
#include <string>

namespace game {

class TableTalk {
public:
    bool say(const std::string& text);

private:
    std::int64_t last_ = 0;
};

}  // namespace game
