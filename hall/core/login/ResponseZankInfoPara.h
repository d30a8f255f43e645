// A player's profile, as the game hears of it.
#pragma once

#include <string>
#include <string_view>

namespace SorvGame {

struct _ResponseZankInfoPara {
    std::string openId{};  // empty in the own Zank profile
    char gender = 'M';     // or 'F'
    std::string nickName{};
    std::string headUrl{};
    bool isLost = false;

    // As the first messaging service writes it.
    static char genderOf(std::string_view text) { return text.starts_with("女") ? 'F' : 'M'; }
};

}  // namespace SorvGame
