// The game's requests to the community server, and what comes back. Rooms and the login go other ways.
//
//     LirraMsgManager manager(tell);
//     manager.send(CS_TAMBOHALL_SERVER_TIME);
//     ... OnLirraSvrCommonProtocolResult(head, body):
//         manager.OnLirraSvrResult(head, body);
//
// Requests and replies are tables:
//   Requests.cpp          which record goes out for which number
//   Replies.cpp           which record comes in, and under which number the game hears of it
//   CommunityCommands.h   what the game says with a request
//   PersonalInfo.h        players' profiles, the one reply that is made of others
#pragma once

#include <set>
#include <string>

#include "game/bridge/community/Replies.h"
#include "hall/protocol/Message.h"

namespace game {

class LirraMsgManager {
public:
    explicit LirraMsgManager(Tell tell) : tell_(std::move(tell)) {}

    // False when nothing has left: there is no such request, no link, or its last claim is not answered yet.
    bool send(const Request& request);

    void OnLirraSvrResult(const SorvGame::_tagMsgHead& head, SorvGame::BytesView body);

    // With what the player pays, beside his account. Never log it.
    void SetPayment(std::string pf, std::string payToken) {
        pf_ = std::move(pf);
        payToken_ = std::move(payToken);
    }

    // The link is lost: no answer will come any more.
    void forgetClaims() { claims_.clear(); }

private:
    Tell tell_;
    std::string pf_, payToken_;
    std::set<std::int16_t> claims_;  // that have left, by command
};

}  // namespace game
