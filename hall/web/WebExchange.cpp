/*
 * Sends a request through the installed hook, or through the fallback clients when there is no
 * hook, and ties its reply to a slot that the exchange owns. Each send replaces the slot, so the
 * weak pointer in an older answer no longer locks. Hook and clients are shared by all exchanges
 * and have no lock.
 */
#include "hall/web/WebExchange.h"

#include <utility>

namespace SorvGame {
namespace {

HttpsRequestHook& currentHook() {
    static HttpsRequestHook hook;
    return hook;
}

WebClients& currentClients() {
    static WebClients clients;
    return clients;
}

bool carry(WebRequest request, std::function<void(const WebReply&)> answer) {
    if (!currentHook()) return currentClients() && currentClients()(std::move(request), std::move(answer));
    currentHook()(std::move(request), std::move(answer));
    return true;
}

}  // namespace

void SetClientHttpsRequestHook(HttpsRequestHook hook) {
    currentHook() = std::move(hook);
}

void SetWebClients(WebClients clients) {
    currentClients() = std::move(clients);
}

bool WebExchange::send(WebRequest request, Done done) {
    close();
    if (!request.url.starts_with("https://")) request.cookie.clear();

    open_ = std::make_shared<Done>(std::move(done));
    // The slot is filled before the request leaves, so even an answer that comes during carry
    // finds it.
    const bool isSent = carry(std::move(request), [waiting = std::weak_ptr(open_)](const WebReply& reply) {
        const auto open = waiting.lock();
        if (!open) return;
        // Not open any more when `done` runs, for it may send the next request, or end the exchange.
        if (const Done done = std::exchange(*open, nullptr)) done(reply);
    });
    if (!isSent) close();
    return isSent;
}

}  // namespace SorvGame
