/*
 * Runs real uploads against a server on the loopback address and checks both the bytes that arrive
 * and the events that the observer hears. The fixture writes a file of its own for each test and
 * removes it afterwards. Its `upload` plays both sides of one exchange, while the tests of the
 * thread, the time-out and the cancel call the connection directly.
 */
#include "hall/platform/net/ZKGHttpConnection.h"

#include <curl/curl.h>
#include <gtest/gtest.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <thread>

#include "hall/platform/net/LoopbackServer.h"

using namespace std::chrono_literals;

namespace ZKGPlatform {
namespace {

// Keeps events with their codes, but leaves out `Progress`, whose number depends on how the
// transfer goes. `then` hears that one too, so a test can act in the middle of a transfer.
struct Log : IHttpConnectionObserver {
    void OnHttpUploadProgress(ZKGHttpEvent event, int code, double, double) override {
        if (event != ZKGHttpEvent::Progress) events.emplace_back(static_cast<int>(event), code);
        if (then) then(event);
    }
    std::vector<std::pair<int, int>> events;
    std::function<void(ZKGHttpEvent)> then;
};

class HttpConnection : public testing::Test {
protected:
    HttpConnection() {
        // 7 and 256 have no common factor, so the content runs through all 256 byte values, zero
        // and line ends among them.
        for (int i = 0; i < 100000; ++i) content.push_back(static_cast<char>(i * 7 % 256));
        std::ofstream(path, std::ios::binary) << content;
        connection.SetHttpConnectionObserver(&log);
    }
    ~HttpConnection() override { std::filesystem::remove(path); }

    // Lets the server take one request and give this answer.
    bool upload(const std::string& answer) {
        request.clear();
        log.events.clear();
        // `Upload` returns only when the transfer has ended, so the server has to answer from
        // another thread. `request` may be read after the join.
        std::thread serving([&] {
            const int peer = server.acceptPeer();
            request = LoopbackServer::receiveUntil(peer, isWhole);
            LoopbackServer::answer(peer, answer);
            close(peer);
        });
        const bool accepted = connection.Upload(url(), path, "uin=77; openid=abc;", 5s);
        serving.join();
        return accepted;
    }
    std::string url() const {
        return "http://127.0.0.1:" + std::to_string(server.port()) + "/reportfile.php";
    }

    // True once the body is as long as the head says. The 4 skips the blank line that ends the
    // head, the 16 is the length of "Content-Length: ". Without a blank line the length isn't
    // looked at yet.
    static bool isWhole(const std::string& request) {
        const std::size_t head = request.find("\r\n\r\n");
        const std::size_t length = request.find("Content-Length: ");
        return head != request.npos && request.size() - head - 4 == std::stoul(request.substr(length + 16));
    }

    const std::string name = "upload" + std::to_string(getpid()) + ".zip";
    const std::string path = testing::TempDir() + name;
    std::string content;
    LoopbackServer server;
    std::string request;
    Log log;
    ZKGHttpConnection connection;
};

using Events = std::vector<std::pair<int, int>>;

TEST_F(HttpConnection, fileArrivesByteForByte) {
    // A long reply: its body is taken and dropped, and must not disturb the result.
    const std::string body(50000, 'x');
    EXPECT_TRUE(upload("HTTP/1.1 200 OK\r\nContent-Length: 50000\r\n\r\n" + body));
    EXPECT_EQ(log.events, (Events{{1, 0}, {2, 0}, {3, 0}}));
    EXPECT_TRUE(request.starts_with("POST /reportfile.php HTTP/1.1\r\n"));
    EXPECT_NE(request.find("\r\nCookie: uin=77; openid=abc;\r\n"), request.npos);
    EXPECT_NE(request.find("form-data; name=\"file\"; filename=\"" + name + "\"\r\n"), request.npos);
    EXPECT_NE(request.find("\r\n\r\n" + content + "\r\n--"), request.npos);
}

TEST_F(HttpConnection, whatTheServerDoesNotAcceptHasFailed) {
    const std::pair<std::string, int> answers[] = {
        {"HTTP/1.1 500 Oops\r\nContent-Length: 4\r\n\r\nbusy", CURLE_HTTP_RETURNED_ERROR},
        {"HTTP/1.1 302 Found\r\nLocation: /login\r\nContent-Length: 0\r\n\r\n", CURLE_HTTP_RETURNED_ERROR},
        {"", CURLE_GOT_NOTHING},
    };
    // A redirect counts as a failure like the 500, and an empty answer is the server closing
    // without a word. The file was read each time, so `FileRead` comes before the failure.
    for (const auto& [answer, code] : answers) {
        EXPECT_FALSE(upload(answer));
        EXPECT_EQ(log.events, (Events{{1, 0}, {2, 0}, {3, code}}));
    }
    EXPECT_TRUE(upload("HTTP/1.1 204 No Content\r\n\r\n"));  // free again
}

TEST_F(HttpConnection, refusesASecondUploadAndAMissingFile) {
    bool second = true;
    // The second upload is tried inside `Started`, when `busy_` is already set. If it weren't
    // refused silently, the log would hold more than the three events of the first.
    log.then = [&](ZKGHttpEvent event) {
        if (event == ZKGHttpEvent::Started) second = connection.Upload(url(), path, "", 5s);
    };
    EXPECT_TRUE(upload("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"));
    EXPECT_FALSE(second);
    EXPECT_EQ(log.events.size(), 3u);
    log.events.clear();
    EXPECT_FALSE(connection.Upload(url(), path + ".missing", "", 5s));
    EXPECT_TRUE(log.events.empty());
}

TEST_F(HttpConnection, uploadsOnItsOwnThreadAgainAndAgain) {
    std::atomic<int> finished = 0;
    log.then = [&](ZKGHttpEvent event) { finished += event == ZKGHttpEvent::Finished; };
    // `Finished` is told a moment before the connection is free again, so the next round may be
    // refused at first and tries until it is taken. The upload right after that must fail, since
    // the server hasn't answered the first one yet.
    for (int i = 1; i <= 3; ++i) {
        while (!connection.Upload(url(), path, "", 5s, true)) std::this_thread::yield();
        EXPECT_FALSE(connection.Upload(url(), path, "", 5s, true));
        const int peer = server.acceptPeer();
        request.clear();
        request = LoopbackServer::receiveUntil(peer, isWhole);
        LoopbackServer::answer(peer, "HTTP/1.1 204 No Content\r\n\r\n");
        while (finished < i) std::this_thread::yield();
        close(peer);
    }
    EXPECT_EQ(log.events.back(), std::pair(3, 0));
}

TEST_F(HttpConnection, endsWithoutAnAnswer) {
    // Nobody answers here, so the 50 ms for the whole transfer run out.
    EXPECT_FALSE(connection.Upload(url(), path, "", 50ms));
    EXPECT_EQ(log.events.back(), std::pair(3, static_cast<int>(CURLE_OPERATION_TIMEDOUT)));
    // With 60 s to go, only the cancel can end this one soon. It comes from inside an event, on
    // the thread that runs the transfer.
    log.then = [&](ZKGHttpEvent event) {
        if (event == ZKGHttpEvent::Progress) connection.Cancel();
    };
    EXPECT_FALSE(connection.Upload(url(), path, "", 60s));
    EXPECT_EQ(log.events.back(), std::pair(3, static_cast<int>(CURLE_ABORTED_BY_CALLBACK)));
}

}  // namespace
}  // namespace ZKGPlatform
