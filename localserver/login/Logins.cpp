/*
 * Keeps at most one login for each user id, with random secrets of its own, and remembers which
 * accounts have ended. A new `begin` overwrites the entry, so that the earlier signature, key and
 * web key no longer match.
 */
#include "localserver/login/Logins.h"

#include <algorithm>

#include "hall/platform/crypto/Base64.h"
#include "hall/platform/crypto/Random.h"

namespace localserver {

using namespace SorvGame;

const Login& Logins::begin(const Player& player, LOGINTYPE type) {
    Login login{.player = player, .type = type};
    login.signature.resize(20);
    Bytes webKey(24);
    SecureRandom(login.key);
    SecureRandom(login.signature);
    SecureRandom(webKey);
    // 24 bytes make 32 characters of base64, with no `=` at the end.
    login.webKey = base64_encode(webKey);
    return logins_.insert_or_assign(player.uin, std::move(login)).first->second;
}

const Login* Logins::find(std::uint32_t uin) const {
    const auto login = logins_.find(uin);
    return login == logins_.end() ? nullptr : &login->second;
}

void Logins::endAccount(std::uint32_t uin) {
    // Erased and marked before the callback runs, so that it finds the account already gone.
    logins_.erase(uin);
    ended_.insert(uin);
    if (onEnd) onEnd(uin);
}

std::optional<CryptKey> Logins::keyOf(std::uint32_t uin) const {
    const Login* login = find(uin);
    return login ? std::optional(login->key) : std::nullopt;
}

bool Logins::isProven(const _tagPackageHead& head) const {
    const Login* login = find(head.uin);
    return login && head.headField == -1 && head.sdialogID == (login->type == LOGINTYPE_ZANK_PC ? -4 : -3) &&
           std::ranges::equal(head.signature, login->signature);
}

}  // namespace localserver
