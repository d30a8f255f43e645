// Answers requests over TLS, with a certificate of its own.
//
//     WebServer server;
//     server.onRequest = [](const WebQuestion& question) { return WebAnswer{.body = "{}"}; };
//     ... trust server.certificate().pem(), and post to server.address() + "/cgi-bin/..."
//
// It takes what the real services take, requests to get and to post whose headers are written by the rules, and hangs up
// on anything else. Those that come without TLS say so: `plainAddress` is for browsers, which don't know the certificate.
#pragma once

#include <openssl/ssl.h>

#include "localserver/LinkServer.h"
#include "localserver/web/Certificate.h"

namespace localserver {

struct WebQuestion {
    std::string path{};  // with its query
    std::string cookie{}, referer{}, type{};
    std::string body{};
    std::size_t from = 0;  // of a file, only what comes from this byte on
    bool isPlain = false;  // without TLS
};

struct WebAnswer {
    enum class Way { Send, KeepSilent, HangUp };
    static constexpr std::size_t kAll = std::string::npos;

    int status = 200;
    std::string body{};
    Way way = Way::Send;
    std::size_t cutAfter = kAll;  // bytes of the body; then it hangs up
    std::size_t bytesPerSecond = kAll;
};

class WebServer : public LinkServer {
public:
    WebServer();

    std::string address() const { return "https://127.0.0.1:" + std::to_string(port()); }
    std::string plainAddress() const { return "http://127.0.0.1:" + std::to_string(port()); }
    const Certificate& certificate() const { return certificate_; }

    void sendSlowly();  // what is due of answers that take their time

    std::function<WebAnswer(const WebQuestion&)> onRequest;

private:
    struct Link {
        std::unique_ptr<SSL, OpensslDelete<SSL_free>> tls;  // none: plain
        std::string received;
        std::string unsent;  // of a slow answer
        std::size_t bytesPerSecond = 0;
        std::chrono::steady_clock::time_point sentAt;
    };

    void received(int client, SorvGame::Bytes& bytes) override;
    void closed(int client) override { open_.erase(client); }
    void beginTls(Link& link);
    bool decrypt(Link& link);  // false when the other side does not speak TLS, or has ended it
    void answer(int client, const WebAnswer& answer);
    void send(int client, std::string_view text);
    void flush(int client);

    Certificate certificate_;
    std::unique_ptr<SSL_CTX, OpensslDelete<SSL_CTX_free>> context_;
    std::map<int, Link> open_;  // by client
};

}  // namespace localserver
