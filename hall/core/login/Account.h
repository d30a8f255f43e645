// An account of one of the messaging services, as the hall knows it.
#pragma once

#include <string>

#include "hall/core/login/ZankLoginInfo.h"
#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

// Membership of the first messaging service.
struct ZankVip {
    int info = 0;   // 0 no member, 1 member, 2 super member
    int bits = 0;   // 1 member, 2 for the year, 4 super
    int level = 0;  // 0 to 15
};

// What the login service has said of him.
struct SafeLoginReply {
    static constexpr std::uint32_t kNobody = 0xFFFFFFFF;

    std::int32_t result = -1;  // 0: accepted, and all of the rest is there
    std::string resultText = "操作失败";
    std::uint32_t uin = kNobody;    // Lurvi's own number of him
    std::uint32_t myUin = kNobody;  // the player's user id
    std::string openId{};
    std::string skey{};  // the signature as it came: encrypted, in Base64
    std::uint32_t skeyLength = 0;
    Bytes signature{};  // proves the login to the hall's servers
    std::uint32_t encKeyLength = 0;
    CryptKey cryptKey{};
    std::string webSKey{};  // proves it to web services, in Base64
    ZankVip vip{};
};

struct Account {
    std::string openId{};
    std::string accessToken{};
    std::string randomKey{};  // of the last question to the login service
    SafeLoginReply reply{};   // the last one. A refusal leaves the keys of the login before

    // His Lurvi profile.
    std::uint8_t gender = 0xFF;  // 1 male, 2 female
    std::string nickName{};
};

}  // namespace SorvGame
