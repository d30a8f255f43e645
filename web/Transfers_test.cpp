#include "web/Transfers.h"

#include <gtest/gtest.h>
#include <zlib.h>

#include <thread>

#include "hall/platform/net/LoopbackServer.h"

namespace web {
namespace {

std::string packed(std::size_t size) {
    const std::string plain(size, 'x');
    uLongf length = compressBound(size);
    std::string bytes(length, '\0');
    compress(reinterpret_cast<Bytef*>(bytes.data()), &length, reinterpret_cast<const Bytef*>(plain.data()),
             size);
    bytes.resize(length);
    return "HTTP/1.0 200 OK\r\nContent-Encoding: deflate\r\n\r\n" + bytes;
}

Reply ask(const std::string& answer) {
    const ZKGPlatform::LoopbackServer server;
    std::thread serving([&] {
        const int peer = server.acceptPeer();
        server.receive(peer);
        server.answer(peer, answer);
        close(peer);
    });
    Transfers transfers;
    std::optional<Reply> reply;
    transfers.send({.url = "http://127.0.0.1:" + std::to_string(server.port()) + "/"},
                   [&](Reply got) { reply = std::move(got); });
    while (!reply) transfers.step(std::chrono::milliseconds(10));
    serving.join();
    return *reply;
}

TEST(Transfers, TakeNoMoreThanTheyCanBear) {
    const std::size_t largest = Request().largest;
    EXPECT_EQ(ask(packed(largest)).body.size(), largest);
    const Reply bomb = ask(packed(largest * 10));
    EXPECT_EQ(bomb.code, 0);
    EXPECT_EQ(bomb.body, "");
    EXPECT_EQ(bomb.error, "the answer is too large");
}

}  // namespace
}  // namespace web
