/*
 * Checks which replies reach the caller, what a callback may do to its own exchange, and which
 * addresses get the cookie. The recorder installs itself as the hook and keeps the answers, so a
 * test decides when and how often a reply comes. Its destructor removes the hook again.
 */
#include "hall/web/WebExchange.h"

#include "hall/web/WebRecorder.h"

namespace SorvGame {
namespace {

TEST(WebExchange, DropsWhatNobodyWaitsForAnyMore) {
    WebRecorder web;
    std::string heard;
    auto hear = [&](const WebReply& reply) { heard += reply.body; };
    {
        WebExchange exchange;
        exchange.send({}, hear);
        exchange.send({}, hear);
        // The second send replaced the slot of the first, so this finds nothing; the repeat below
        // finds its slot emptied.
        web.answers[0]({200, "older"});
        web.answers[1]({200, "1"});
        web.answers[1]({200, "twice"});
        EXPECT_FALSE(exchange.isOpen());
        exchange.send({}, hear);
        exchange.close();
        web.answer("closed");
        exchange.send({}, hear);
    }
    web.answer("gone");
    EXPECT_EQ(heard, "1");
}

TEST(WebExchange, AnAnswerMayAskAgainOrEndTheExchange) {
    WebRecorder web;
    auto exchange = std::make_unique<WebExchange>();
    std::string heard;
    exchange->send({}, [&](const WebReply&) {
        // The text is read after the exchange is gone, so the running callback must own its
        // captures.
        exchange->send({}, [&, text = std::string("a text that lives on the heap")](const WebReply&) {
            exchange.reset();
            heard = text;
        });
    });
    web.answer("");
    web.answer("");
    EXPECT_EQ(heard, "a text that lives on the heap");
}

TEST(WebExchange, OnlySafeAddressesGetTheCookie) {
    WebRecorder web;
    WebExchange exchange;
    for (const char* url : {"https://a.test/", "http://a.test/", "http://127.0.0.1/", "httpsx://a.test/", ""})
        exchange.send({.url = url, .cookie = "secret"}, nullptr);
    EXPECT_EQ(web.requests[0].cookie, "secret");
    for (std::size_t i = 1; i < web.requests.size(); ++i) EXPECT_EQ(web.requests[i].cookie, "");
}

TEST(WebExchange, NeedsAWay) {
    EXPECT_FALSE(WebExchange().send({}, nullptr));
}

}  // namespace
}  // namespace SorvGame
