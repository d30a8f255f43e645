// The pay service's word that a player has paid: {"platform": 2, "openid": "...", "token": "...", "diamonds": "60"}.
// Or that he has become a member of a "service".
#pragma once

#include "localserver/World.h"
#include "localserver/community/PlayerAnswers.h"
#include "localserver/property/Recharge.h"
#include "localserver/web/WebService.h"

namespace localserver {

class PayService : public WebService {
public:
    PayService(const World& world, Recharge& recharge, PlayerAnswers& players)
        : world_(world), recharge_(recharge), players_(players) {}

    bool hasPath(std::string_view path) const override { return path == "/pay"; }

private:
    Json::Value reply(const WebQuestion& question) override;

    const World& world_;
    Recharge& recharge_;
    PlayerAnswers& players_;
};

}  // namespace localserver
