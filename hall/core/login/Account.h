// An account of one of the messaging services, as the hall knows it.
#pragma once

#include <string>

#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

// Membership of the first messaging service.
struct ZankVip {
    int info = 0;   // 0 no member, 1 member, 2 super member
    int bits = 0;   // 1 member, 2 for the year, 4 super
    int level = 0;  // 0 to 15
};

struct Account {
    std::string openId{};
    std::string accessToken{};
    Bytes signature{};      // proves the login to the hall's servers
    std::string webSKey{};  // the same for web services, in Base64
    ZankVip vip{};
};

}  // namespace SorvGame
