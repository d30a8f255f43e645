// Carries the hall's web requests.
//
//     HttpsCommonProtocolHandler web;      // from now on, until it goes
//
// The answers come on the main thread, in a later frame.
#pragma once

#include "engine/base/Ref.h"
#include "hall/web/HttpsClient.h"

namespace game {

class HttpsCommonProtocolHandler : public engine::Ref {
public:
    HttpsCommonProtocolHandler();
    ~HttpsCommonProtocolHandler() override;

private:
    void HttpsRequest(SorvGame::WebRequest request, std::function<void(const SorvGame::WebReply&)> answer);

    SorvGame::HttpsClient client_;
};

}  // namespace game
