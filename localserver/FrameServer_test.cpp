#include "localserver/FrameServer.h"

#include "hall/protocol/ProtocolTest.h"

namespace SorvGame {
namespace {

struct Asker final : IProtocolHandler {
    bool ask() { return send({.shMsgID = 7}, CEncodeHelper()); }
};

class FrameServerTest : public ProtocolTest {
protected:
    bool isServed() {
        heard.clear();
        Asker asker;
        connect(asker);
        EXPECT_TRUE(asker.ask());
        EXPECT_TRUE(stepUntil([&] { return !heard.empty() || !link.IsBaseProtocolValid(); }));
        return !heard.empty();
    }
};

TEST_F(FrameServerTest, HangsUpOnAForeignKeyOrAccount) {
    logIn();
    EXPECT_TRUE(isServed());
    account.key[0] ^= 1;  // the server's; the link has its own copy since the login
    EXPECT_FALSE(isServed());
    logIn();
    EXPECT_TRUE(isServed());
    ++account.uin;
    EXPECT_FALSE(isServed());
}

}  // namespace
}  // namespace SorvGame
