// A player's profile, as the game hears of it.
#pragma once

#include <string>

namespace SorvGame {

struct _ResponseZankInfoPara {
    std::string openId{};  // empty in the own Zank profile
    char gender = 'M';     // or 'F'
    std::string nickName{};
    std::string headUrl{};
    bool isLost = false;
};

}  // namespace SorvGame
