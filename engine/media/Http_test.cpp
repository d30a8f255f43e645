/*
 * Checks the real network against small servers on this machine, and the table without any
 * network. A `Server` answers from a thread of its own, while `ask` sends a request and steps the
 * main queue until the callback has run. Several servers echo the request in their answer, so a
 * test can read in the body what really travelled.
 */
#include "engine/media/Http.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/loop/MainQueue.h"

namespace engine {
namespace {

using testing::HasSubstr;
using testing::Not;

struct Owner : Ref {};

// Answers one request after another with the same text, in which "%" stands for the request itself.
class Server {
public:
    explicit Server(std::string answer) : answer_(std::move(answer)) {
        // Port 0 lets the system choose a free one; `getsockname` then overwrites `any` with the
        // real port for `address`.
        sockaddr_in any{
            .sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof any;
        bind(socket_, reinterpret_cast<sockaddr*>(&any), size);
        listen(socket_, 5);
        getsockname(socket_, reinterpret_cast<sockaddr*>(&any), &size);
        address = "http://127.0.0.1:" + std::to_string(ntohs(any.sin_port)) + "/";
        thread_ = std::thread([this] { serve(); });
    }
    ~Server() {
        // On Linux this makes the blocked `accept` fail, which ends the loop in `serve`. Without
        // it `join` would wait forever, so the order of these three calls matters.
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
    }
    std::string address;

private:
    void serve() {
        // Closing the peer after each round also marks the end of a body that was sent without a
        // Content-Length.
        for (int peer; (peer = accept(socket_, nullptr, nullptr)) >= 0; close(peer)) {
            std::string request(4096, '\0');
            // A failed `recv` gives -1, which must not become a huge size; it counts as an empty
            // request.
            request.resize(std::max<ssize_t>(0, recv(peer, request.data(), request.size(), 0)));
            std::string answer = answer_;
            if (const auto echo = answer.find('%'); echo != std::string::npos)
                answer.replace(echo, 1, request);
            send(peer, answer.data(), answer.size(), MSG_NOSIGNAL);
            if (answer.empty()) recv(peer, request.data(), 1, 0);  // keeps it waiting until it gives up
        }
    }
    std::string answer_;
    // Made before the constructor's body runs, which binds it and starts the thread that accepts
    // on it.
    int socket_ = socket(AF_INET, SOCK_STREAM, 0);
    std::thread thread_;
};

struct HttpTest : testing::Test {
    Own<Owner> owner = make<Owner>();
    // Takes the back end away after each test, so that the next one has to bring its own.
    ~HttpTest() override { useHttp(nullptr); }

    // The callback writes into a local variable, so this returns only after it has run. `owner`
    // must live that long, or the loop would never end.
    HttpResponse ask(HttpRequest request) {
        std::optional<HttpResponse> answer;
        const auto here = std::this_thread::get_id();
        http().send(std::move(request), owner.get(), [&](const HttpResponse& got) {
            EXPECT_EQ(std::this_thread::get_id(), here);
            answer = got;
        });
        while (!answer) {
            mainQueue().step();
            std::this_thread::yield();
        }
        return *answer;
    }
};

TEST_F(HttpTest, CarriesTheWholeRequestAndItsAnswer) {
    const Server server("HTTP/1.0 404 No\r\n\r\n%");
    useHttp(makeWeb());
    const HttpResponse answer = ask({.method = HttpRequest::Post,
                                     .url = server.address + "cgi?a=1",
                                     .headers = {"X-Kind: 7"},
                                     .body = std::string("\0body", 5),
                                     .tag = "-5",
                                     .cookie = "uin=12; gameid=3"});
    EXPECT_EQ(answer.code, 404);
    EXPECT_EQ(answer.request.tag, "-5");
    for (const char* part : {"POST /cgi?a=1 ", "\r\nX-Kind: 7\r\n", "\r\nCookie: uin=12; gameid=3\r\n"}) {
        EXPECT_THAT(answer.body, HasSubstr(part));
    }
    // The body starts with a null byte, so its length is given by hand: 4 bytes of blank line and
    // 5 of body make 9.
    EXPECT_TRUE(answer.body.ends_with(std::string("\r\n\r\n\0body", 9)));
}

TEST_F(HttpTest, ARedirectTakesNoCookieToAnotherHost) {
    // `other` comes first because its address is written into the redirect of `first`. It echoes
    // what reaches it, so the body shows whether the cookie went along; the two differ in port
    // alone.
    const Server other("HTTP/1.0 200 OK\r\n\r\n%"),
        first("HTTP/1.0 302 Found\r\nLocation: " + other.address + "moved\r\n\r\n");
    useHttp(makeWeb());
    const HttpResponse answer = ask({.url = first.address, .cookie = "token=secret"});
    EXPECT_THAT(answer.body, HasSubstr("GET /moved "));
    EXPECT_THAT(answer.body, Not(HasSubstr("secret")));
}

TEST_F(HttpTest, FaultsAreAnswersWithoutACode) {
    // `mute` never answers and runs into the limit of 0.2 seconds, `cut` promises 100 bytes and
    // sends 4, and `astray` leads to a local file.
    const Server mute(""), cut("HTTP/1.0 200 OK\r\nContent-Length: 100\r\n\r\nhalf"),
        astray("HTTP/1.0 302 Found\r\nLocation: file:///etc/hostname\r\n\r\n");
    useHttp(makeWeb({.connect = 5, .whole = 0.2f}));
    // The last three fail without a server of the test: a local file, a port where nothing is
    // expected to listen, and an empty address.
    for (const std::string& url :
         {mute.address, cut.address, astray.address, std::string("file:///etc/hostname"),
          std::string("http://127.0.0.1:1/"), std::string("")}) {
        const HttpResponse answer = ask({.url = url});
        EXPECT_EQ(answer.code, 0) << url;
        EXPECT_EQ(answer.body, "") << url;
        EXPECT_NE(answer.error, "") << url;
    }
}

TEST_F(HttpTest, WhoAsksSaysHowLargeTheAnswerMayBe) {
    const Server server("HTTP/1.0 200 OK\r\n\r\nhead");
    useHttp(makeWeb());
    // "head" has 4 bytes: a limit of 4 lets it through whole, and a limit of 3 refuses it without
    // a code.
    EXPECT_EQ(ask({.url = server.address, .largest = 4}).body, "head");
    const HttpResponse refused = ask({.url = server.address, .largest = 3});
    EXPECT_EQ(refused.code, 0);
    EXPECT_TRUE(refused.tooLarge);
}

TEST_F(HttpTest, NobodyHearsAnAnswerWithoutOwnerOrForgotten) {
    HttpTable& web = recordHttp();
    web.answer("notice", 200, "公告");
    int told = 0;
    // Adds 1 only when the body is the expected one, so a wrong answer would not count as told.
    const auto count = [&](const HttpResponse& answer) { told += answer.body == "公告"; };
    Own<Owner> closed = make<Owner>();
    http().send({.url = "https://a/notice"}, closed.get(), count);
    const Http::Id cancelled = http().send({.url = "https://a/notice"}, owner.get(), count);
    http().send({.url = "https://a/notice"}, owner.get(), count);
    closed = nullptr;
    http().forget(cancelled);
    EXPECT_EQ(told, 0);  // never at once
    mainQueue().step();
    // Three were sent: the owner of the first is gone, the second was forgotten, and only the
    // third is told. The table still lists all three.
    EXPECT_EQ(told, 1);
    EXPECT_EQ(web.sent.size(), 3u);
    // No answer in the table fits this address, which ends like a missing network.
    EXPECT_EQ(ask({.url = "https://a/other"}).code, 0);
}

}  // namespace
}  // namespace engine
