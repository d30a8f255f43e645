#include "hall/web/HttpsClient.h"

#include "hall/log/Log.h"
#include "hall/web/WebSettings.h"

namespace SorvGame {

void HttpsClient::send(WebRequest request, std::function<void(const WebReply&)> answer) {
    const std::string address = request.url;
    transfers_.send({.url = std::move(request.url),
                     .post = request.type == HttpType::Post,
                     .body = std::move(request.body),
                     .cookie = std::move(request.cookie),
                     .whole = timeout_,
                     .trustedCertificates = GetWebSettings().trustedCertificates.string()},
                    [address, answer = std::move(answer)](web::Reply reply) {
                        if (reply.code != 0) return answer({reply.code, std::move(reply.body)});
                        hall::log(hall::LogLevel::Warning, "Web", address + ": " + reply.error);
                        answer({.code = reply.timedOut ? WebReply::kTimedOut : WebReply::kNotReached});
                    });
}

}  // namespace SorvGame
