/*
 * Runs real transfers against a loopback server on a second thread and checks that the limit on an
 * answer's size holds however the body is framed or packed, and for a redirect's body too. The
 * helpers build raw HTTP answers; `ask` serves one of them to a single connection and steps the
 * transfer until its reply is in.
 */
#include "web/Transfers.h"

#include <gtest/gtest.h>
#include <zlib.h>

#include <functional>
#include <sstream>
#include <thread>

#include "hall/platform/net/LoopbackServer.h"

namespace web {
namespace {

std::string packed(const std::string& plain) {
    // `length` goes in as the room for the worst case and comes out as the bytes really written,
    // hence the resize.
    uLongf length = compressBound(plain.size());
    std::string bytes(length, '\0');
    compress(reinterpret_cast<Bytef*>(bytes.data()), &length, reinterpret_cast<const Bytef*>(plain.data()),
             plain.size());
    bytes.resize(length);
    return bytes;
}

// `head` must end its last line but not add the blank one. The chunk's size is in hex: 1000 bytes
// give "3e8". An empty body would end the answer at its first chunk.
std::string chunked(const std::string& head, const std::string& body) {
    std::ostringstream answer;
    answer << head << "Transfer-Encoding: chunked\r\n\r\n"
           << std::hex << body.size() << "\r\n"
           << body << "\r\n0\r\n\r\n";
    return answer.str();
}

Reply ask(const std::string& answer, std::size_t largest) {
    const ZKGPlatform::LoopbackServer server;
    std::thread serving([&] {
        const int peer = server.acceptPeer();
        server.receive(peer);
        server.answer(peer, answer);
        // Answers without a length or chunks end only with the connection.
        close(peer);
    });
    Transfers transfers;
    std::optional<Reply> reply;
    transfers.send({.url = "http://127.0.0.1:" + std::to_string(server.port()) + "/",
                    .followsRedirects = true,
                    .largest = largest},
                   [&](Reply got) { reply = std::move(got); });
    while (!reply) transfers.step(std::chrono::milliseconds(10));
    // The thread borrows `server` and `answer`, so it must end before they go.
    serving.join();
    return *reply;
}

TEST(Transfers, TakeNoMoreThanTheyCanBear) {
    constexpr std::size_t kLargest = 1 << 20;
    const struct {
        const char* what;
        std::function<std::string(const std::string& body)> answer;
    } kinds[] = {
        {"with its length",
         [](const std::string& body) {
             return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
         }},
        {"without", [](const std::string& body) { return "HTTP/1.0 200 OK\r\n\r\n" + body; }},
        {"in chunks", [](const std::string& body) { return chunked("HTTP/1.1 200 OK\r\n", body); }},
        {"packed",
         [](const std::string& body) {
             // A run of one letter packs to a tiny part of its size, so only the unpacked bytes
             // can exceed the limit.
             return "HTTP/1.0 200 OK\r\nContent-Encoding: deflate\r\n\r\n" + packed(body);
         }},
    };
    for (const auto& [what, answer] : kinds) {
        SCOPED_TRACE(what);
        EXPECT_EQ(ask(answer(std::string(kLargest, 'x')), kLargest).body.size(), kLargest);
        // 31 MiB is still under the default of 32 MiB, so it is the request's own limit that must
        // stop it.
        for (const std::size_t more : {kLargest + 1, kLargest * 31}) {
            const Reply large = ask(answer(std::string(more, 'x')), kLargest);
            EXPECT_EQ(large.code, 0);
            EXPECT_EQ(large.body, "");
            EXPECT_EQ(large.error, "the answer is too large");
            EXPECT_TRUE(large.tooLarge);
        }
    }
}

TEST(Transfers, LoadNoMoreWithARedirectEither) {
    const auto redirect = [](std::size_t size) {
        return chunked("HTTP/1.1 302 Found\r\nLocation: http://127.0.0.1:1/\r\n", std::string(size, 'x'));
    };
    constexpr std::size_t kLargest = 1 << 20;
    // The small redirect is followed to port 1 and fails there, but not for its size.
    EXPECT_FALSE(ask(redirect(1000), kLargest).tooLarge) << "there is nobody";
    EXPECT_TRUE(ask(redirect(kLargest * 31), kLargest).tooLarge);
}

}  // namespace
}  // namespace web
