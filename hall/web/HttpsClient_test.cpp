#include "hall/web/HttpsClient.h"

#include <thread>

#include "hall/platform/net/LoopbackServer.h"

namespace SorvGame {
namespace {

using ZKGPlatform::LoopbackServer;

WebReply ask(HttpsClient& client, WebRequest request) {
    std::optional<WebReply> reply;
    client.send(std::move(request), [&](const WebReply& answer) { reply = answer; });
    EXPECT_FALSE(reply) << "too early";
    while (!reply) client.step();
    return *reply;
}

TEST(HttpsClient, PostsAndTellsTheStatus) {
    LoopbackServer server;
    const std::string url = "http://127.0.0.1:" + std::to_string(server.port()) + "/a?b";
    std::string received;
    std::jthread peer([&] {
        for (const char* status : {"200 OK", "302 Found\r\nLocation: /other"}) {
            const int connection = server.acceptPeer();
            received = LoopbackServer::receive(connection);
            while (!received.ends_with("body")) received += LoopbackServer::receive(connection);
            LoopbackServer::answer(connection, "HTTP/1.1 " + std::string(status) +
                                                   "\r\nConnection: close\r\nContent-Length: 2\r\n\r\nhi");
            close(connection);
        }
    });
    HttpsClient client;
    const WebReply reply = ask(client, {.url = url, .body = "body", .cookie = "a=1; b=2"});
    EXPECT_EQ(reply.code, 200);
    EXPECT_EQ(reply.body, "hi");
    EXPECT_TRUE(received.starts_with("POST /a?b HTTP/1.1\r\n")) << received;
    EXPECT_NE(received.find("\r\nCookie: a=1; b=2\r\n"), std::string::npos) << received;
    EXPECT_EQ(ask(client, {.url = url, .body = "body"}).code, 302);
}

TEST(HttpsClient, TellsWhyNoReplyCame) {
    LoopbackServer silent;
    const std::string url = "http://127.0.0.1:" + std::to_string(silent.port()) + "/";
    HttpsClient client(std::chrono::milliseconds(50));
    EXPECT_EQ(ask(client, {.url = url}).code, WebReply::kTimedOut);
    EXPECT_EQ(ask(client, {.url = "file:///etc/hostname"}).code, WebReply::kNotReached);
    EXPECT_EQ(ask(client, {.url = ""}).code, WebReply::kNotReached);
}

TEST(HttpsClient, MayEndInAnAnswer) {
    auto client = std::make_unique<HttpsClient>();
    int answers = 0;
    for (int i = 0; i < 2; ++i)
        client->send({.url = "nowhere:"}, [&](const WebReply&) {
            ++answers;
            client.reset();
        });
    while (client) client->step();
    EXPECT_EQ(answers, 1);
}

}  // namespace
}  // namespace SorvGame
