// The login service. A player proves his account with openid and access token, which come encrypted with the
// service's public key, and gets user id, signature and session key.
#pragma once

#include "localserver/login/Logins.h"
#include "localserver/web/WebService.h"

namespace localserver {

class LoginService : public WebService {
public:
    LoginService(const World& world, Logins& logins, PrivateKey key = usualKey());

    // Making one takes longer than all the rest of a start, so all services of a process have the same.
    static PrivateKey usualKey();
    static PrivateKey makeKey();

    std::string publicKey() const;  // PEM, "RSA PUBLIC KEY"
    const EVP_PKEY* key() const { return key_.get(); }

    bool hasPath(std::string_view path) const override;

private:
    Json::Value reply(const WebQuestion& question) override;
    std::string decrypt(const Json::Value& text) const;

    const World& world_;
    Logins& logins_;
    PrivateKey key_;
};

}  // namespace localserver
