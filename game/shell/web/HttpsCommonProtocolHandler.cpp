/*
 * Takes over the hall's web requests through a hook, sends them with its own client and logs how
 * each ends. The ticker keeps that client moving. Requests other than Get and Post never reach it;
 * they are answered from the main queue.
 */
#include "game/shell/web/HttpsCommonProtocolHandler.h"

#include "engine/loop/MainQueue.h"
#include "engine/loop/Ticker.h"
#include "game/log/Log.h"

namespace game {

HttpsCommonProtocolHandler::HttpsCommonProtocolHandler() {
    SorvGame::SetClientHttpsRequestHook(
        [this](auto request, auto answer) { HttpsRequest(std::move(request), std::move(answer)); });
    engine::ticker().every(this, "step", 0, [this](float) { client_.step(); });
}

HttpsCommonProtocolHandler::~HttpsCommonProtocolHandler() {
    // The hook holds a bare `this`; it is cleared here, before client_ is destroyed.
    SorvGame::SetClientHttpsRequestHook(nullptr);
}

// The address alone goes into the log: body and cookie prove the account.
void HttpsCommonProtocolHandler::HttpsRequest(SorvGame::WebRequest request,
                                              std::function<void(const SorvGame::WebReply&)> answer) {
    using SorvGame::HttpType;
    if (request.type != HttpType::Post && request.type != HttpType::Get) {
        fault("HttpsCommonProtocolHandler::HttpsRequest, httpType is not support. (" +
              std::to_string(int(request.type)) + ")");
        // Posted, not called, so that a refusal too arrives after this method has returned.
        return engine::mainQueue().post([answer = std::move(answer)] { answer({}); });
    }
    // Without a '?', find gives npos and the whole address stays. Must precede the move of the
    // request below.
    const std::string address = request.url.substr(0, request.url.find('?'));
    const std::string tag = ", tag : " + std::to_string(request.tag);
    note("HttpsCommonProtocolHandler::HttpsRequest, url : " + address +
         ", requestType : " + std::to_string(int(request.type)) + tag);
    client_.send(std::move(request), [=, answer = std::move(answer)](const SorvGame::WebReply& reply) {
        if (reply.code == 200)
            note("HttpsCommonProtocolHandler::HttpsResponse, size = " + std::to_string(reply.body.size()) +
                 tag);
        else
            fault("HttpsCommonProtocolHandler::HttpsResponse, responseCode is " + std::to_string(reply.code) +
                  ", url : " + address + tag);
        // Failures are passed on as well; the code decides only how they are logged.
        answer(reply);
    });
}

}  // namespace game
