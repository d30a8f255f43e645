// Web requests of the game itself. The answers go to its sinks, as `OnHttpReceive` or `OnHttpRequestFailed`,
// with the number that the game gave the request:
//
//     hall.part<CHttpRequests>().ClientHttpsRequest(url, body, 500);
#pragma once

#include <map>
#include <string>

#include "hall/core/login/GameLogin.h"
#include "hall/web/WebExchange.h"

namespace SorvGame {

class CHttpRequests final : public HallPart {
public:
    explicit CHttpRequests(CTamboHallImp& hall) : hall_(hall), login_(hall.part<CGameLogin>()) {}

    void ClientHttpsRequest(std::string url, std::string body, int requestType);
    void exit() override { open_.clear(); }
    void end() override { open_.clear(); }

private:
    void take(const WebReply& reply, int requestType);

    CTamboHallImp& hall_;
    const CGameLogin& login_;
    std::map<unsigned, WebExchange> open_;
    unsigned last_ = 0;
};

}  // namespace SorvGame
