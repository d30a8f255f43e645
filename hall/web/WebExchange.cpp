#include "hall/web/WebExchange.h"

#include <utility>

namespace SorvGame {
namespace {

HttpsRequestHook& currentHook() {
    static HttpsRequestHook hook;
    return hook;
}

}  // namespace

void SetClientHttpsRequestHook(HttpsRequestHook hook) {
    currentHook() = std::move(hook);
}

bool WebExchange::send(WebRequest request, Done done) {
    close();
    if (!currentHook()) return false;
    if (!request.url.starts_with("https://")) request.cookie.clear();

    open_ = std::make_shared<Done>(std::move(done));
    currentHook()(std::move(request), [waiting = std::weak_ptr(open_)](const WebReply& reply) {
        const auto open = waiting.lock();
        if (!open) return;
        // Not open any more when `done` runs, for it may send the next request, or end the exchange.
        if (const Done done = std::exchange(*open, nullptr)) done(reply);
    });
    return true;
}

}  // namespace SorvGame
