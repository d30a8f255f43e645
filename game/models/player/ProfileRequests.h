// Which profiles are on their way, for the log: it tells what was asked for, what has come, and what hasn't.
#pragma once

#include <cstdint>
#include <vector>

#include "game/settings/player/PlayerOnlineInfo.h"

namespace game {

class ProfileRequests {
public:
    void asked(std::uint32_t uin, std::int32_t flags);
    void answered(const PlayerOnlineInfo& player, std::int32_t flags);
    void forget() { open_.clear(); }  // the line is lost, and the answers with it

private:
    struct PersonalInfoRequest {
        std::uint32_t uin;
        std::int32_t flags;
        std::int64_t askedAt;  // seconds
    };
    std::vector<PersonalInfoRequest> open_;  // the oldest first
};

}  // namespace game
