/*
 * Checks the account and token in the pay service's message, then credits the diamonds or, if a
 * service is named, records the membership.
 */
#include "localserver/property/PayService.h"

#include <cstdlib>

namespace localserver {

Json::Value PayService::reply(const WebQuestion& question) {
    constexpr int kZank = 2;
    const Json::Value order = readObject(question.body);
    const Family family = order["platform"] == kZank ? Family::Zank : Family::Lurvi;
    const Player* player = world_.findPlayer(family, order["openid"].asString());
    require(player && order["token"] == player->token, "wrong account or token");
    const std::string service = order["service"].asString();
    if (service.empty()) {
        const int diamonds = std::atoi(order["diamonds"].asCString());
        // pay throws when no offer has this number of diamonds, so it stands before grow: a
        // refused payment brings no VIP progress.
        recharge_.pay(player->uin, diamonds);
        players_.grow(player->uin, diamonds);  // on the way to the next VIP level
    } else {
        players_.join(player->uin, service);
    }

    Json::Value reply;
    reply["ret"] = 0;
    return reply;
}

}  // namespace localserver
