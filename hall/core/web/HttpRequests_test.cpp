#include "hall/core/web/HttpRequests.h"

#include "hall/core/TestHall.h"
#include "hall/web/WebRecorder.h"

namespace SorvGame {
namespace {

struct Sink : ITamboHallEventToGame {
    void OnHttpReceive(std::span<const std::uint8_t> body, int type) override {
        heard += std::string(body.begin(), body.end()) + " for " + std::to_string(type) + "; ";
    }
    void OnHttpRequestFailed(int error, int type) override {
        heard += std::to_string(error) + " for " + std::to_string(type) + "; ";
    }
    std::string heard;
};

TEST(HttpRequests, GiveTheGameItsAnswers) {
    Sink sink;
    WebRecorder web;
    const TestHall test;
    const auto heard = test.hall().AddHallEvent(&sink);
    auto& requests = test.hall().part<CHttpRequests>();
    for (int i = 0; i < 3; ++i)
        requests.ClientHttpsRequest("https://a.test/" + std::to_string(i), "body", 500);
    web.answers[1]({200, "one"});
    web.answers[0]({404, "zero"});
    test.hall().Exit();
    web.answers[2]({200, "two"});
    EXPECT_EQ(sink.heard, "one for 500; 404 for 500; ");

    SetClientHttpsRequestHook(nullptr);
    requests.ClientHttpsRequest("https://a.test/", "", 501);
    EXPECT_TRUE(sink.heard.ends_with("7000 for 501; ")) << sink.heard;
}

}  // namespace
}  // namespace SorvGame
