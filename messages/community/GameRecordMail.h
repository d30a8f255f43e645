// A mail of type 3 tells of a finished game. The facts travel as extra parameters of the mail, by position.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "messages/community/PostSvr.h"

struct GameRecordMail {
    struct Reward {
        std::int32_t itemId;
        std::int16_t amount;
    };

    std::string outcome;  // "0" to "3"
    std::string sceneId;
    std::string time;
    std::int64_t coins = 0;
    std::int64_t experience = 0;
    std::array<std::string, 2> ownSide;
    std::array<std::string, 2> otherSide;
    std::int64_t rankPoints = 0;
    std::vector<Reward> rewards;

    // Whatever the mail leaves out is empty or 0.
    explicit GameRecordMail(const PostSvr::JQMailMessage& mail);
};
