// The two messaging services' profiles, as the game's own web service passes them on to players who are logged
// in.
#pragma once

#include "localserver/login/Logins.h"
#include "localserver/web/WebService.h"

namespace localserver {

class ProfileService : public WebService {
public:
    ProfileService(const World& world, const Logins& logins) : world_(world), logins_(logins) {}

    bool hasPath(std::string_view path) const override;

private:
    Json::Value reply(const WebQuestion& question) override;
    Json::Value zankProfile(const WebQuestion& question) const;
    Json::Value lurviProfiles(const WebQuestion& question) const;
    void checkCookie(const WebQuestion& question, const Player& player) const;

    const World& world_;
    const Logins& logins_;
};

}  // namespace localserver
