/*
 * Runs the web client against a loopback server, both stepped by turns from the test, and compares
 * its events, which the fixture writes down as text. `ask` or `load` starts a request, and `serve`
 * steps both sides until an end or a failure has been heard. `heard` collects the results, `line`
 * the fate of the connection, `request` what the server has got. The web settings and the log sink
 * are shared with other tests, so a test that changes them puts them back.
 */
#include "hall/core/web/ConcreteHttpProtocolHandler.h"

#include <gmock/gmock.h>

#include "base/WholeFile.h"
#include "hall/core/TestHall.h"
#include "hall/core/TestWait.h"
#include "hall/core/login/GameLogin.h"
#include "hall/core/net/LoopbackPeer.h"
#include "hall/log/Log.h"
#include "hall/platform/files/TestFile.h"
#include "hall/web/WebSettings.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using testing::HasSubstr;
using testing::Not;

struct ConcreteHttpTest : testing::Test, TestHall, IHttpProtocolHandlerEvent {
    void OnGetHost() override { line += "goes "; }
    void OnConnConnected(bool success, int) override { line += success ? "stands " : "none "; }
    void OnConnDisConnect() override { line += "lost "; }
    void OnHttpRequestSuccess(int code, std::uint64_t size) override {
        heard += std::to_string(code) + "/" + std::to_string(size) + " ";
    }
    void OnHttpReceive(BytesView body, int) override { heard += std::string(body.begin(), body.end()) + " "; }
    void OnHttpRedirect(const std::vector<std::string>& urls) override {
        for (const std::string& url : urls) heard += "to " + url + " ";
    }
    void OnDownloadProgress(std::uint64_t bytes, std::uint64_t total, int) override {
        progress = std::to_string(bytes) + " of " + std::to_string(total);
    }
    void OnHttpUploadFinished(BytesView reply, int) override {
        heard += "uploaded " + std::string(reply.begin(), reply.end()) + " ";
    }
    void OnHttpFinished(int index) override { heard += "end " + std::to_string(index); }
    void OnHttpRequestFailed(int code, int index) override {
        heard += "failed " + std::to_string(code) + " " + std::to_string(index);
    }

    std::string url(const std::string& host = "127.0.0.1") const {
        return "http://" + host + ":" + std::to_string(server.port()) + "/a?b";
    }
    // `serve` stops at these words, so the body of an answer must not contain them: it is written
    // to `heard` as well.
    bool hasEnded() const { return heard.find("end ") != heard.npos || heard.find("failed ") != heard.npos; }
    // Whole means the head, its blank line and as many bytes as the head announces. Without a
    // length the search gives npos, which is not below `end`, so the body counts as 0. 16 is the
    // size of the text searched for: with the head's end at 100 and a length of 4, it takes 108
    // bytes.
    bool isWholeRequest() const {
        const std::size_t end = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
        if (end == request.npos) return false;
        const std::size_t body = length < end ? std::strtoul(request.c_str() + length + 16, nullptr, 10) : 0;
        return request.size() >= end + 4 + body;
    }
    // One step of client and server, which answers as soon as it has heard the whole request.
    void step(std::string& answer, std::size_t atOnce) {
        client.step();
        // A new connection starts a new text, so when the client asks twice, `request` shows the
        // second try only.
        if (server.accept()) request.clear();
        for (const std::uint8_t byte : server.read()) request += char(byte);
        if (!isWholeRequest() || answer.empty()) return;
        // Only what the server has written is erased; the rest waits for the next step, after the
        // client has had its turn to read.
        answer.erase(0, server.write(BytesView(answer.substr(0, atOnce))));
        if (!answer.empty()) return;
        // The line is closed only behind the last byte, and before the next answer moves up, which
        // is thus meant for a new connection.
        if (hangsUp) server.hangUp();
        answer = std::exchange(next, "");
    }
    std::string serve(std::string answer, std::size_t atOnce = SIZE_MAX) {
        heard.clear();
        hall::waitFor([&] { return hasEnded(); }, [&] { step(answer, atOnce); });
        return heard;
    }
    std::string ask(const std::string& answer, std::size_t atOnce = SIZE_MAX) {
        EXPECT_TRUE(client.HttpRequestURL(url(), "body", HttpType::Post, 7));
        return serve(answer, atOnce);
    }

    LoopbackPeer server;
    bool hangsUp = true;  // behind its answer
    std::string next;     // to a second request, if there is one
    CConcreteHttpProtocolHandler client{hall()};
    // Declared behind `client`, so it is destroyed before it, and the subscription ends while the
    // client still exists.
    hall::Subscription listening = client.AddEventHandler(this);
    std::string heard, progress, request, line;
};

TEST_F(ConcreteHttpTest, AnAnswerIsTheSameInHoweverManyPieces) {
    const std::string chunked = "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n";
    const std::string extension(98, 'x');
    // Names of fields match in either case, but only as a whole: `X-Content-Length: 9` changes
    // nothing. Chunk sizes are hexadecimal, so A covers the ten bytes of ", my world", and what
    // follows the semicolon is skipped. An empty Location is not reported. 302 and 304 end without
    // a success event or a body, while 404 fails with its status.
    const std::pair<std::string, const char*> cases[] = {
        {"HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello", "200/5 hello end 7"},
        {"HTTP/1.1 206 Part\r\ncontent-length:5\r\nX-Content-Length: 9\r\n\r\nhello", "206/5 hello end 7"},
        {chunked + "5;" + extension.substr(1) + "\r\nhello\r\nA\r\n, my world\r\n0\r\n\r\n",
         "200/0 hello, my world end 7"},
        {chunked + "0\r\n\r\n", "200/0 end 7"},
        {"HTTP/1.1 200 OK\r\n\r\nuntil it hangs up", "200/0 until it hangs up end 7"},
        {"HTTP/1.1 302 Found\r\nLocation: \r\nlocation: /a\r\nLocation: /b\r\nContent-Length: 4\r\n\r\npage",
         "to /a to /b end 7"},
        {"HTTP/1.1 304 Same\r\n\r\n", "end 7"},
        {"HTTP/1.1 404 Gone\r\nContent-Length: 4\r\n\r\npage", "failed 404 7"},
    };
    // Single bytes cut through every line end and chunk size, sevens cut at odd places, and
    // SIZE_MAX offers head and body in one piece.
    for (const auto& [answer, expected] : cases)
        for (const std::size_t atOnce : {std::size_t(1), std::size_t(7), SIZE_MAX})
            EXPECT_EQ(ask(answer, atOnce), expected) << atOnce << " " << answer;
}

TEST_F(ConcreteHttpTest, WhatEndsEarlyOrIsTooLargeIsAFailure) {
    const std::string chunked = "HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n";
    GetWebSettings().largestAnswer = 1000;
    // The chunk of 3E9, which is 1001 bytes, is well formed and complete, so only the limit of
    // 1000 can fail it. The others break off, announce sizes that are no numbers or far too large,
    // or have a head without a status line or of more than 70000 bytes.
    for (const std::string& answer :
         {std::string("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhello"), std::string("hello\r\n\r\n"),
          std::string("HTTP/1.1 200 OK\r\nContent-Length: -1\r\n\r\nhello"),
          std::string("HTTP/1.1 200 OK\r\nDate"), chunked + "5\r\nhel", chunked + "ffffffffffffffff\r\nhello",
          chunked + "-5\r\nhello", chunked + "3E9\r\n" + std::string(1001, 'x') + "\r\n0\r\n\r\n",
          "HTTP/1.1 200 OK\r\nX: " + std::string(70'000, 'x') + "\r\n\r\n"}) {
        // Only the end is compared, since a case that breaks after its head has told its success
        // before: the first gives "200/10 failed 7000 7".
        EXPECT_TRUE(ask(answer).ends_with("failed 7000 7")) << heard << answer.substr(0, 80);
        EXPECT_FALSE(client.IsFree()) << "its owner has the word";
    }
    // Now the server keeps the line open, so the failure has to come from the announced size and
    // not from a break.
    hangsUp = false;
    EXPECT_TRUE(ask("HTTP/1.1 200 OK\r\nContent-Length: 4294967295\r\n\r\n").ends_with("failed 7000 7"));
    server.refuse();
    EXPECT_EQ(ask(""), "failed 7000 7");
    GetWebSettings() = {};
}

TEST_F(ConcreteHttpTest, WaitsAsLongAsSomethingComes) {
    hangsUp = false;
    client.HttpRequestURL(url(), "", HttpType::Get, 7);
    // The steps behind each piece let the client read it before the clock moves. The four waits
    // make 56 seconds, far more than the client's patience, so the request survives only if each
    // piece starts the wait anew.
    for (std::string piece : {"HTTP/1.1 200 OK\r\n", "Content-Length: 9\r\n\r\n", "hel", "lo"}) {
        hall::waitFor([&] { return piece.empty(); }, [&] { step(piece, SIZE_MAX); });
        for (int i = 0; i < 100; ++i) step(piece, SIZE_MAX);
        timers.advance(14s);
    }
    EXPECT_EQ(heard, "200/9 ");
    // Five of nine bytes have come and nothing follows. Silence ends in 8000, unlike a broken
    // line, which gives 7000.
    timers.advance(15s);
    EXPECT_EQ(heard, "200/9 failed 8000 7");
    timers.advance(60s);
    EXPECT_EQ(heard, "200/9 failed 8000 7") << "once";
    EXPECT_TRUE(request.starts_with("GET /a?b HTTP/1.1\r\n")) << request;
    EXPECT_THAT(request, HasSubstr("\r\nContent-Length: 0\r\n"));
}

TEST_F(ConcreteHttpTest, TellsWhatBecomesOfItsLine) {
    // `serve` clears `heard` but not `line`, so the text is taken out here, or the next case would
    // begin with it.
    const auto lineOf = [this](const std::string& answer) { return ask(answer), std::exchange(line, ""); };
    EXPECT_EQ(lineOf("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello"), "goes stands ");
    // The same events as above until the server hangs up five bytes short; only such an early end
    // is told as a lost line.
    EXPECT_EQ(lineOf("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhello"), "goes stands lost ");
    server.refuse();
    EXPECT_EQ(lineOf(""), "goes none ");
}

TEST_F(ConcreteHttpTest, RefusesWhatItCannotReachSafely) {
    // Each address has one flaw: another scheme or none, no path, no host, a bad port, a blank or
    // line end that would reach into the request's head, a user name, or too great a length. 65616
    // is 65536 + 80, so a port cut to 16 bits would pass as 80. A refusal leaves the client free,
    // with nothing to end.
    for (const std::string& address :
         {std::string("https://a.test/"), std::string("a.test/"), std::string("http://a.test"),
          std::string("http:///a"), std::string("http://a.test:65616/"), std::string("http://a.test:0/"),
          std::string("http://a.test:8x/"), std::string("http://a.test/ HTTP/1.1"),
          std::string("http://a.test/a\r\nCookie: b"), std::string("http://a@b.test/"),
          "http://" + std::string(260, 'a') + "/", "http://a.test/" + std::string(4095, 'a')}) {
        EXPECT_FALSE(client.HttpRequestURL(address, "", HttpType::Post, 1)) << address;
        EXPECT_TRUE(client.IsFree());
    }
}

TEST_F(ConcreteHttpTest, OnlyTheConfiguredHostsLearnTheAccount) {
    std::string log;
    hall::setLogSink([&](const hall::LogEntry& line) { log += line.text; });
    // Makes the loopback address a configured host: the base is the URL up to its path, with the
    // port.
    GetWebSettings().testBase = url().substr(0, url().find("/a"));
    hall().part<CGameLogin>().SetLoginInfo("O1", "TOKEN", LOGINTYPE_LURVI);
    ask("HTTP/1.1 200 OK\r\n\r\n");
    EXPECT_THAT(request, HasSubstr("\r\nCookie: openid=O1;accesstoken=TOKEN;uin=10001;webskey=;accounttype=1;"
                                   "clienttype=64;clientip=;gameid=87;appid=\r\n"));
    EXPECT_THAT(request, HasSubstr("\r\nContent-Type: */*\r\n"));
    EXPECT_TRUE(request.ends_with("\r\n\r\nbody"));
    // The same server under another name, which is not configured. Hosts are thus compared as they
    // are written, not by where they lead.
    client.HttpRequestURL(url("localhost"), "body", HttpType::Post, 7);
    serve("HTTP/1.1 200 OK\r\n\r\n");
    EXPECT_THAT(request, Not(HasSubstr("TOKEN")));
    // The log has to name the path, or the next check would also pass with a log that is empty.
    EXPECT_THAT(log, HasSubstr("/a"));
    EXPECT_THAT(log, Not(HasSubstr("TOKEN")));
    // The sink refers to the local `log`, so it has to go before the test returns.
    hall::setLogSink(nullptr);
    GetWebSettings() = {};
}

// Ending the client inside an event destroys its exchange while the client is still at work on it.
// Each round does so in another event, and passes when the client is free afterwards.
TEST_F(ConcreteHttpTest, AListenerMayEndItInAnyEvent) {
    struct Ender : IHttpProtocolHandlerEvent {
        void end(const char* event) {
            if (at == event) client.Unitialize();
        }
        void OnGetHost() override { end("way"); }
        void OnConnConnected(bool, int) override { end("line"); }
        void OnHttpHeadResponse(std::string_view) override { end("head"); }
        void OnHttpRequestSuccess(int, std::uint64_t) override { end("success"); }
        void OnHttpReceive(BytesView, int) override { end("body"); }
        void OnHttpFinished(int) override { end("end"); }
        Ender(CConcreteHttpProtocolHandler& ended) : client(ended) {}
        CConcreteHttpProtocolHandler& client;
        std::string at;
    } ender(client);
    // Declared behind `ender`, so the subscription ends before the listener does.
    const auto ending = client.AddEventHandler(&ender);  // hears of it first
    for (const char* event : {"way", "line", "head", "success", "body", "end"}) {
        ender.at = event;
        client.HttpRequestURL(url(), "", HttpType::Post, 7);
        // Built anew in each round, because `step` erases what it has sent.
        std::string answer = "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello";
        EXPECT_TRUE(hall::waitFor([&] { return client.IsFree(); }, [&] { step(answer, SIZE_MAX); })) << event;
    }
}

struct DownloadTest : ConcreteHttpTest {
    std::string load(const std::string& answer, bool resume = true) {
        EXPECT_TRUE(client.HttpDownloadFromURL(url(), file, 7, resume));
        return serve(answer);
    }
    std::string content() const { return base::readFile(file).value_or("none"); }

    const std::string file = TestFile("map.dat");
    const std::string dated = "Last-Modified: Thu, 24 Dec 2026 01:02:03 GMT\r\n";
};

TEST_F(DownloadTest, GoesOnAfterABreakAndKeepsWhatIsUnchanged) {
    // Four of ten bytes have come. They stay beside the place as a part, while the file itself
    // does not exist yet.
    EXPECT_EQ(load("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\n0123"), "200/10 failed 7000 7");
    EXPECT_EQ(content(), "none");
    EXPECT_THAT(request, HasSubstr("\r\nIf-Modified-Since:\r\n"));
    // The garbage answers the request from byte 4; the client then asks again from byte 0 and gets
    // this one. A failed status leaves the part alone, so the following request starts at 4 once
    // more.
    next = "HTTP/1.1 500 No\r\n\r\n";
    EXPECT_EQ(load("garbage\r\n\r\n"), "failed 500 7") << "it asks once more, for the whole";
    EXPECT_THAT(request, HasSubstr("\r\nRANGE: bytes:0-\r\n"));
    // The announced 6 bytes are only the rest; the event adds the 4 on the disk and tells 10.
    EXPECT_EQ(load("HTTP/1.1 206 Part\r\n" + dated + "Content-Length: 6\r\n\r\n456789"), "206/10 end 7");
    EXPECT_THAT(request, HasSubstr("\r\nRANGE: bytes:4-\r\n"));
    EXPECT_EQ(content(), "0123456789");
    EXPECT_EQ(progress, "10 of 10");

    // The date of the answer before was kept beside the file and goes out with this request. 304
    // then leaves the file as it is.
    EXPECT_EQ(load("HTTP/1.1 304 Same\r\n\r\n"), "end 7");
    EXPECT_THAT(request, HasSubstr("\r\nIf-Modified-Since: Thu, 24 Dec 2026 01:02:03 GMT\r\n"));
    EXPECT_EQ(content(), "0123456789");
    EXPECT_EQ(load("HTTP/1.1 200 OK\r\n\r\nnewer"), "200/0 end 7")
        << "without a length it ends with the line";
    EXPECT_EQ(content(), "newer");
    EXPECT_EQ(client.GetServersTime(), 0);

    // Writing to /dev/full fails for want of space, so the loss shows on the disk's side while the
    // network's is complete. The link can be made only when the last download has left no part
    // under this name. The old file outlives the failure.
    std::filesystem::create_symlink("/dev/full", file + "temp");
    EXPECT_EQ(load("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nlost"), "200/4 failed 7000 7");
    EXPECT_EQ(content(), "newer");
}

TEST_F(ConcreteHttpTest, AFormReaderFindsTheUploadedFile) {
    // Ends like the beginning of a form's boundary, so a reader that gets it back whole proves
    // that the boundary is told apart from the data.
    const std::string data = "two\r\nlines\r\n--";
    EXPECT_FALSE(client.HttpUploadToURL(url(), "", "empty", 1s, 7));
    EXPECT_TRUE(client.HttpUploadToURL(url(), data, "a\"\r\nb.dat", 1s, 7));
    EXPECT_EQ(serve("HTTP/1.1 200 OK\r\nDate: Thu, 24 Dec 2026 01:02:03 GMT\r\n\r\nthanks"),
              "200/0 uploaded thanks end 7");
    std::string date;
    // 20811 days of 86400 seconds since 1970, and 3723 seconds for 01:02:03.
    EXPECT_EQ(client.GetServersTime(&date), 1798074123);
    EXPECT_EQ(date, "Thu, 24 Dec 2026 01:02:03 GMT");

    // Python's mail parser begins with the fields, so the request line is cut off.
    base::replaceFile(TestFile("request"), request.substr(request.find("\r\n") + 2));
    const std::string reader =
        "python3 -c \"import email,sys; form = email.message_from_bytes(open(sys.argv[1], "
        "'rb').read()).get_payload();"
        "print(len(form), form[0].get_filename(), form[0].get_content_type());"
        "open(sys.argv[2], 'wb').write(form[0].get_payload(decode=True))\" '" +
        TestFile("request") + "' '" + TestFile("data") + "' > '" + TestFile("form") + "'";
    // The checks below read files that only the reader writes, so the test stops here when it
    // fails.
    ASSERT_EQ(std::system(reader.c_str()), 0);
    // One part; the quote and the line end in its name arrive coded, so they cannot end the field
    // that carries them.
    EXPECT_EQ(base::readFile(TestFile("form")), "1 a%22%0D%0Ab.dat text/plain\n");
    EXPECT_EQ(base::readFile(TestFile("data")), data);

    client.HttpUploadToURL(url(), "x", "", 1s, 7);
    EXPECT_EQ(serve("HTTP/1.1 500 No\r\n\r\n"), "failed 500 7");
    EXPECT_THAT(request, HasSubstr("name=\"emptyFileName\"; filename=\"emptyFileName\""));
}

}  // namespace
}  // namespace SorvGame
