// How the hall talks to its web services: it sends a request, mostly a POST, and gets one reply.
//
//     exchange_.send({.url = host + path, .body = json, .cookie = cookie}, [this](const WebReply& reply) {
//         if (reply.code == 200) read(reply.body);
//     });
//
// Who waits for a reply holds the exchange. A second `send`, `close` or the end of the exchange drops what is
// still out: a late reply reaches nobody.
//
// The requests travel by the way that the program brings (the hook); HttpsClient.h is one. Without a hook the hall's own
// clients carry them, once there is a hall; they speak plain http only (hall/core/web/HttpHandlers.h).
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace SorvGame {

enum class HttpType : std::int32_t { Post = 0, Get = 1, Download = 2, Upload = 3 };

struct WebRequest {
    std::string url{};
    std::string body{};
    std::string cookie{};  // names the account and proves it, so it only goes to https addresses
    HttpType type = HttpType::Post;
    std::int32_t tag = 0;  // tells in the log which request was answered
};

struct WebReply {
    static constexpr int kNotReached = 7000;  // or the link broke off
    static constexpr int kTimedOut = 8000;

    int code = kNotReached;  // HTTP status, or one of the above
    std::string body{};
};

// Answers every request once, on the main thread and never before it has returned. An https address is only
// reached when its certificate was checked.
using HttpsRequestHook = std::function<void(WebRequest, std::function<void(const WebReply&)> answer)>;

void SetClientHttpsRequestHook(HttpsRequestHook hook);  // an empty one: none

// The same for the hall's own clients; but false, and no answer, for an address that they cannot reach.
using WebClients = std::function<bool(WebRequest, std::function<void(const WebReply&)> answer)>;
void SetWebClients(WebClients clients);

class WebExchange {
public:
    using Done = std::function<void(const WebReply&)>;

    bool send(WebRequest request, Done done);  // false when there is no way
    void close() { open_.reset(); }
    bool isOpen() const { return open_ && *open_; }

private:
    std::shared_ptr<Done> open_;  // replies know it weakly
};

}  // namespace SorvGame
