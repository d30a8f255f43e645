// Who sits at a table, as its servers know him.
#pragma once

#include <cstdint>
#include <string>

namespace game {

struct Player {
    std::uint32_t uin = 0;
    std::string nick = {};  // as the clients read it
};

}  // namespace game
