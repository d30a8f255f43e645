// A web client for a program that has no other one.
//
//     HttpsClient web;
//     SetClientHttpsRequestHook([&](auto request, auto answer) { web.send(request, answer); });
//     ... every frame: web.step();
//
// Certificates are checked against those that WebSettings.h names. Redirects are not followed: they count as
// the answer that they are.
#pragma once

#include <chrono>
#include <functional>

#include "hall/web/WebExchange.h"
#include "web/Transfers.h"

namespace SorvGame {

class HttpsClient {
public:
    explicit HttpsClient(std::chrono::milliseconds timeout = std::chrono::seconds(15)) : timeout_(timeout) {}

    void send(WebRequest request, std::function<void(const WebReply&)> answer);
    // Moves all transfers on, without waiting. Answers come in here; one may destroy the client, and what is
    // under way then is answered no more.
    void step() { transfers_.step(); }

private:
    web::Transfers transfers_;
    std::chrono::milliseconds timeout_;
};

}  // namespace SorvGame
