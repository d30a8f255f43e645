#include "game/shell/web/HttpsCommonProtocolHandler.h"

#include "engine/loop/Ticker.h"
#include "hall/log/Log.h"

namespace game {

HttpsCommonProtocolHandler::HttpsCommonProtocolHandler() {
    SorvGame::SetClientHttpsRequestHook(
        [this](auto request, auto answer) { HttpsRequest(std::move(request), std::move(answer)); });
    engine::ticker().every(this, "step", 0, [this](float) { client_.step(); });
}

HttpsCommonProtocolHandler::~HttpsCommonProtocolHandler() {
    SorvGame::SetClientHttpsRequestHook(nullptr);
}

// The address alone goes into the log: body and cookie prove the account.
void HttpsCommonProtocolHandler::HttpsRequest(SorvGame::WebRequest request,
                                              std::function<void(const SorvGame::WebReply&)> answer) {
    const std::string address = request.url.substr(0, request.url.find('?'));
    hall::log(hall::LogLevel::Info, "Zozuv", "HttpsCommonProtocolHandler::HttpsRequest, url : " + address);
    client_.send(std::move(request), [address, answer = std::move(answer)](const SorvGame::WebReply& reply) {
        if (reply.code != 200) {
            hall::log(hall::LogLevel::Error, "Zozuv",
                      "HttpsCommonProtocolHandler::HttpsResponse, responseCode is " +
                          std::to_string(reply.code) + ", url : " + address);
        }
        answer(reply);
    });
}

}  // namespace game
