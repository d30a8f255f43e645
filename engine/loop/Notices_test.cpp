#include "engine/loop/Notices.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

struct NoticesTest : testing::Test {
    Notices notices;
    Own<Ref> a = make<Ref>(), b = make<Ref>(), c = make<Ref>();
    std::string heard;

    Notices::Handler hears(char who) {
        return [this, who](const Value&) { heard += who; };
    }
};

TEST_F(NoticesTest, InOrderOfRegistrationAndTheFirstHandlerStays) {
    notices.observe(b.get(), "coins", hears('b'));
    notices.observe(a.get(), "coins", hears('a'));
    notices.observe(b.get(), "coins", hears('x'));
    notices.observe(c.get(), "mail", hears('c'));
    notices.post("coins");
    EXPECT_EQ(heard, "ba");
}

TEST_F(NoticesTest, ObserversComeAndGoDuringAPost) {
    notices.observe(a.get(), "n", [&](const Value&) {
        heard += 'a';
        notices.removeAll(a.get());
        notices.remove(b.get(), "n");
        notices.observe(b.get(), "n", hears('B'));
        notices.post("n");  // from within
        heard += '|';
    });
    notices.observe(b.get(), "n", hears('b'));
    notices.observe(c.get(), "n", hears('c'));
    notices.post("n");
    EXPECT_EQ(heard, "acB|c");
    heard.clear();
    notices.post("n");
    EXPECT_EQ(heard, "cB");
}

TEST_F(NoticesTest, TheDeadAreNotCalled) {
    notices.observe(a.get(), "n", [&](const Value&) { b = nullptr; });
    notices.observe(b.get(), "n", hears('b'));
    notices.post("n");
    releasePool().drain();
    notices.post("n");
    EXPECT_EQ(heard, "");
}

TEST_F(NoticesTest, CarriesAValue) {
    notices.observe(a.get(), "n", [&](const Value& value) { heard = value["name"].text(); });
    notices.post("n", {{"name", "军棋"}});
    EXPECT_EQ(heard, "军棋");
    notices.post("n", 5);
    EXPECT_EQ(heard, "");
}

}  // namespace
}  // namespace engine
