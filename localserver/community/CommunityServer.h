// The community server: greets players who are logged in, and tells them which room to enter.
#pragma once

#include "localserver/community/PlayerAnswers.h"
#include "localserver/login/Logins.h"

namespace localserver {

class CommunityServer {
public:
    CommunityServer(const World& world, const Logins& logins);

    FrameServer frames;
    Commands commands{frames};  // a test may add its own
    PlayerAnswers players;

    bool isSilent = false;            // hears all, and answers nothing
    std::vector<std::int16_t> heard;  // commands, in their order

private:
    void take(const FrameServer::Request& request);

    const World& world_;
    const Logins& logins_;
};

}  // namespace localserver
