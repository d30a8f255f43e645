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
#include <memory>

#include "hall/web/WebExchange.h"

namespace SorvGame {

class HttpsClient {
public:
    explicit HttpsClient(std::chrono::milliseconds timeout = std::chrono::seconds(15));
    ~HttpsClient();  // what is under way is answered no more

    void send(WebRequest request, std::function<void(const WebReply&)> answer);
    void step();  // moves all transfers on, without waiting; answers come in here

private:
    struct Transfers;
    std::shared_ptr<Transfers> transfers_;  // an answer may destroy the client
    std::chrono::milliseconds timeout_;
};

}  // namespace SorvGame
