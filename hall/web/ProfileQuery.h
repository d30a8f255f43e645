// Who asks a messaging service for profiles.
#pragma once

#include <string>

namespace SorvGame {

struct ProfileQuery {
    std::string host;  // of the game's web services, which pass the question on
    std::string openId;
    std::string accessToken;
    std::string cookie;
};

}  // namespace SorvGame
