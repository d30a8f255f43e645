// The game's requests to the community server, and what comes back. Rooms and the login go other ways.
//
//     LirraMsgManager manager(tell, tellUnanswered);
//     manager.send(CS_TAMBOHALL_SERVER_TIME);
//     ... OnLirraSvrCommonProtocolResult(head, body):
//         manager.OnLirraSvrResult(head, body);
//     ... each frame:
//         manager.Update();
//
// A request with a reply is a question, and has exactly one end: `tell` gets its answer, or `tellUnanswered` hears that there
// is none. The latter comes with `Update`, never out of `send`.
//
// Requests and replies are tables:
//   Requests.cpp          which record goes out for which number
//   Replies.cpp           which record comes in, and under which number the game hears of it
//   CommunityCommands.h   what the game says with a request
//   PersonalInfo.h        players' profiles, the one reply that is made of others
//   Questions.h           which questions are open
#pragma once

#include <string>

#include "game/bridge/community/Questions.h"
#include "game/bridge/community/Replies.h"
#include "hall/protocol/BaseProtocolHandler.h"

namespace game {

class LirraMsgManager : SorvGame::IBaseProtocolHandlerEvent {
public:
    explicit LirraMsgManager(
        Tell tell, TellUnanswered tellUnanswered = [](const Unanswered&) {})
        : tell_(std::move(tell)), questions_(std::move(tellUnanswered)) {}

    // False when nothing has left: there is no such request, no link, or it must wait until another one has ended.
    bool send(const Request& request);
    bool isOpen(const std::function<bool(const Request&)>& test) const { return questions_.isOpen(test); }
    void Update() { questions_.step(); }

    void OnLirraSvrResult(const SorvGame::_tagMsgHead& head, SorvGame::BytesView body);

    // With what the player pays, beside his account. Never log it.
    void SetPayment(std::string pf, std::string payToken) {
        pf_ = std::move(pf);
        payToken_ = std::move(payToken);
    }

    void loseLine() { questions_.loseLine(); }    // with the hall. It hears by itself when the link goes
    void forgetPlayer() { questions_.forget(); }  // he has logged out, and wants to know no more

private:
    void OnConnDisConnect() override { loseLine(); }
    void OnReleaseConn() override { loseLine(); }

    Tell tell_;
    Questions questions_;
    std::string pf_, payToken_;
    hall::Subscription link_;
};

}  // namespace game
