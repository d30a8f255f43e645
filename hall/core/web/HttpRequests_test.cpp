/*
 * Checks how web requests leave the hall and how their answers come back to the game. The fixture
 * is the hall's listener: its callbacks add one entry to a string, so a test compares what was
 * told and in which order at once. Two tests put a recorder where the network would be and answer
 * by hand, even out of order. The last one does without it and talks to a small server on the
 * loopback address.
 */
#include "hall/core/web/HttpRequests.h"

#include "hall/core/TestHall.h"
#include "hall/core/TestWait.h"
#include "hall/core/net/LoopbackPeer.h"
#include "hall/core/web/HttpHandlers.h"
#include "hall/web/WebRecorder.h"

namespace SorvGame {
namespace {

struct HttpRequestsTest : testing::Test, TestHall, ITamboHallEventToGame {
    void note(const std::string& event, int a, int b) {
        heard += event + " " + std::to_string(a) + " " + std::to_string(b) + "; ";
    }
    void OnHttpReceive(std::span<const std::uint8_t> body, int type) override {
        // The event brings no status, so this 200 is written by hand and marks just that the
        // receive event came, not the failed one.
        note(std::string(body.begin(), body.end()), 200, type);
    }
    void OnHttpRequestFailed(int error, int type) override { note("failed", error, type); }
    void OnResponseFeedbackResult(std::span<const std::uint8_t> body, int status) override {
        note("feedback", int(body.size()), status);
    }
    void OnResponseDailyMission(const std::string& text, std::uint32_t uin, int status) override {
        note("daily " + text, int(uin), status);
    }
    void OnResponseDailyMissionFailed(int result, int status) override { note("no daily", result, status); }
    void OnResponseTutorialMissionCompleted(int code, int mission) override {
        note("tutorial", code, mission);
    }

    std::string takeHeard() { return std::exchange(heard, ""); }
    CHttpRequests& requests() { return hall().part<CHttpRequests>(); }

    hall::Subscription listening = hall().AddHallEvent(this);
    std::string heard;
};

TEST_F(HttpRequestsTest, TheGameGetsItsAnswers) {
    WebRecorder web;
    // i % 2 gives 0, 1, 0: the middle request is the Get. The answers below come in another order
    // than the requests, and one comes after the hall's exit, which has to swallow it.
    for (int i = 0; i < 3; ++i)
        requests().ClientHttpsRequest("https://a.test/" + std::to_string(i), "body", 500, HttpType(i % 2));
    EXPECT_EQ(web.requests[1].type, HttpType::Get);
    web.answers[1]({200, "one"});
    web.answers[0]({404, "zero"});
    hall().Exit();
    web.answers[2]({200, "two"});
    EXPECT_EQ(heard, "one 200 500; failed 404 500; ");
}

TEST_F(HttpRequestsTest, MissionsAndFeedbackAreToldAsWhatTheyAre) {
    WebRecorder web;
    // A daily reply that can't be read counts as -1 and one without a result as 1, while an HTTP
    // error goes to the plain failure event with type 105. Mission 30 is none of the tutorial's
    // three, so its answer arrives as an ordinary receive event.
    const struct {
        int mission;  // 0: the daily one
        const char* reply;
        int code;
        const char* expected;
    } cases[] = {
        {0, R"({"result":0,"resultstr":"good","uin":5,"RewardGotStatus":1})", 200, "daily good 5 1; "},
        {0, R"({"result":0,"resultstr":"go)", 200, "no daily -1 0; "},
        {0, R"({"result":3,"RewardGotStatus":2})", 200, "no daily 3 2; "},
        {0, "{}", 200, "no daily 1 0; "},
        {0, "<html>", 200, "no daily -1 0; "},
        {0, "", 500, "failed 500 105; "},
        {28, R"({"CgiRet":0})", 200, "tutorial 0 28; "},
        {29, "{}", 200, "tutorial -1 29; "},
        {27, R"({"CgiRet":0})", 404, "tutorial -1 27; "},
        {30, "other", 200, "other 200 0; "},
    };
    for (const auto& [mission, reply, code, expected] : cases) {
        mission ? requests().ReportTutorialMissionCompleted(mission, 1)
                : requests().RequestDailyMissionRewardCgi();
        web.answer(reply, code);
        EXPECT_EQ(takeHeard(), expected) << reply;
    }
    EXPECT_EQ(web.requests[0].body, "AccountType=0&uin=10001&skey=&ClientType=64");
    // Six daily cases come first, so index 6 is the report of mission 28.
    EXPECT_TRUE(web.requests[6].body.ends_with("&uin=10001&cmd=finish&missionid=28&sendgoods=1"));

    requests().SendFeedback("a&uin=7", 3, "", "");
    // The player's own & and = must arrive encoded, or his text could add a second uin field to
    // the form.
    EXPECT_NE(web.requests.back().body.find("Content%3Aa%26uin%3D7%0A"), std::string::npos)
        << web.requests.back().body;
    EXPECT_EQ(web.requests.back().cookie, "");
    web.answer("thanks");
    EXPECT_EQ(takeHeard(), "feedback 6 200; ");
}

TEST_F(HttpRequestsTest, WithoutAHookTheHallsOwnClientsCarryThem) {
    LoopbackPeer server;
    const std::string url = "http://127.0.0.1:" + std::to_string(server.port()) + "/";
    // Hall and server share this thread, so both have to be moved on in turn until something is
    // heard.
    const auto answered = [&] {
        return hall::waitFor(
            [&] { return !heard.empty(); },
            [&] {
                hall().Update();
                server.accept();
                if (!server.read().empty())
                    server.write(BytesView("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nhi"));
            });
    };
    // No update runs between the call and the check: this failure is told within the call itself.
    requests().ClientHttpsRequest("https://127.0.0.1/", "", 501);
    EXPECT_EQ(takeHeard(), "failed 7000 501; ");
    for (int i = 0; i < 2; ++i) {
        requests().ClientHttpsRequest(url, "body", 500);
        EXPECT_TRUE(answered());
        EXPECT_EQ(takeHeard(), "hi 200 500; ");
    }
    auto& handler = hall().part<CHttpHandlers>().GetHttpHandler();
    handler.HttpRequestURL(url, "", HttpType::Post, 502);
    // A handler with a request under way isn't handed out again. Once its answer has been told,
    // the same object is.
    EXPECT_NE(&handler, &hall().part<CHttpHandlers>().GetHttpHandler());
    EXPECT_TRUE(answered());
    EXPECT_EQ(takeHeard(), "hi 200 502; ");
    EXPECT_EQ(&handler, &hall().part<CHttpHandlers>().GetHttpHandler()) << "free again";
}

}  // namespace
}  // namespace SorvGame
