/*
 * Checks who hears a post and in what order. The observers are bare objects, and handlers write to
 * one string, which so records the order of the calls.
 */
#include "engine/loop/Notices.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

constexpr Notice<> kCoins{"coins"}, kMail{"mail"}, kN{"n"};
constexpr Notice<std::string> kNick{"nick"};

struct NoticesTest : testing::Test {
    Notices notices;
    Own<Ref> a = make<Ref>(), b = make<Ref>(), c = make<Ref>();
    std::string heard;

    auto hears(char who) {
        return [this, who] { heard += who; };
    }
};

TEST_F(NoticesTest, InOrderOfRegistrationAndTheFirstHandlerStays) {
    notices.observe(b.get(), kCoins, hears('b'));
    notices.observe(a.get(), kCoins, hears('a'));
    notices.observe(b.get(), kCoins, hears('x'));
    notices.observe(c.get(), kMail, hears('c'));
    notices.post(kCoins);
    EXPECT_EQ(heard, "ba");
}

TEST_F(NoticesTest, ObserversComeAndGoDuringAPost) {
    // The inner post reaches c and then the new B, which gives "acB". Back in the outer post, the
    // old b has left and B came too late for it, so only c follows the bar. The second post finds
    // c and B, in that order.
    notices.observe(a.get(), kN, [&] {
        heard += 'a';
        notices.removeAll(a.get());
        notices.remove(b.get(), kN);
        notices.observe(b.get(), kN, hears('B'));
        notices.post(kN);  // from within
        heard += '|';
    });
    notices.observe(b.get(), kN, hears('b'));
    notices.observe(c.get(), kN, hears('c'));
    notices.post(kN);
    EXPECT_EQ(heard, "acB|c");
    heard.clear();
    notices.post(kN);
    EXPECT_EQ(heard, "cB");
}

TEST_F(NoticesTest, TheDeadAreNotCalled) {
    // b goes before its turn in the first post, so its handler must stay silent there too.
    notices.observe(a.get(), kN, [&] { b = nullptr; });
    notices.observe(b.get(), kN, hears('b'));
    notices.post(kN);
    releasePool().drain();
    notices.post(kN);
    EXPECT_EQ(heard, "");
}

TEST_F(NoticesTest, CarriesWhatItWasDeclaredWith) {
    notices.observe(a.get(), kNick, [&](const std::string& nick) { heard += nick; });
    notices.observe(b.get(), kNick, hears('b'));
    notices.post(kNick, "军棋");
    EXPECT_EQ(heard, "军棋b");
}

}  // namespace
}  // namespace engine
