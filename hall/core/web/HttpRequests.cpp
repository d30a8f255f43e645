#include "hall/core/web/HttpRequests.h"

namespace SorvGame {

void CHttpRequests::ClientHttpsRequest(std::string url, std::string body, int requestType) {
    const unsigned number = ++last_;
    const std::string cookie = login_.FixedCookie();
    const bool sent = open_[number].send(
        {.url = std::move(url), .body = std::move(body), .cookie = cookie, .tag = requestType},
        [=, this](const WebReply& reply) {
            open_.erase(number);
            take(reply, requestType);
        });
    if (sent) return;
    open_.erase(number);
    take({}, requestType);
}

void CHttpRequests::take(const WebReply& reply, int requestType) {
    if (reply.code != 200)
        return hall_.tell(&ITamboHallEventToGame::OnHttpRequestFailed, reply.code, requestType);
    const BytesView body(reply.body);
    hall_.tell(&ITamboHallEventToGame::OnHttpReceive, body, requestType);
}

}  // namespace SorvGame
