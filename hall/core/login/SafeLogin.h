// What the hall and the login service tell each other. The account's openid and access token leave encrypted
// with the service's public key, and with them a key made for this one exchange; with that the service
// encrypts the player's signature and session key.
//
//     const std::string key = GenRandomString();
//     auto question = writeSafeLogin(type, account, key, publicKeyPath, clientType, gameId);
//     ...
//     SafeLoginReply reply = readSafeLogin(body, key);
//     if (reply.result == 0) ...
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "hall/core/HallSettings.h"
#include "hall/core/login/Account.h"

namespace SorvGame {

struct SafeLoginQuestion {
    std::string path;  // below the login host
    std::string body;
    std::int32_t tag;  // WebRequest
};

std::string GenRandomString();

std::optional<SafeLoginQuestion> writeSafeLogin(LOGINTYPE type, const Account& account,
                                                const std::string& randomKey,
                                                const std::string& publicKeyPath, std::int32_t clientType,
                                                std::int16_t gameId);

// Never throws; what cannot be read is refused.
SafeLoginReply readSafeLogin(std::string_view body, const std::string& randomKey);

}  // namespace SorvGame
