#include "hall/protocol/Request.h"

#include "hall/protocol/CommonProtocolHandler.h"
#include "hall/protocol/DecodeHelper.h"
#include "hall/protocol/ProtocolTest.h"
#include "messages/room/BexoGameSvr.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using namespace BexoGameSvr;
using messages::testing::bytes;

using Hello = Request<15812, 4, CRequestHelloBXGPara, CResponseHelloBXGPara>;

struct BackgroundQuestion {
    std::uint32_t uin;
    std::int16_t gameId;

    void write(CEncodeHelper& out) const {
        out.EncodeInt16(0);
        out.EncodeInt32(uin);
        out.EncodeInt16(gameId);
    }
};

struct Background {
    std::uint32_t uin;
    std::vector<std::int32_t> items;

    static std::unique_ptr<Background> read(BytesView body) {
        CDecodeHelper in(body);
        in.Skip(2);
        auto background = std::make_unique<Background>();
        background->uin = in.DecodeInt32();
        in.Skip(4 + 2);
        for (std::uint16_t count = in.DecodeInt16(); count && in.isComplete(); --count) {
            background->items.push_back(in.DecodeInt32());
            in.Skip(4);
        }
        return background;
    }
};
using QueryBackground = Request<9907, 99, BackgroundQuestion, Background, 2>;

class ProtocolHandlerTest : public ProtocolTest {
protected:
    std::string events;
    std::vector<Background> backgrounds;
    Hello hello{link, [this](const auto& reply) {
                    events += "hello:" + std::to_string(static_cast<std::int32_t>(reply.dwResultID)) + " ";
                }};
    QueryBackground background{link, [this](const auto& reply) { backgrounds.push_back(reply); }};
};

TEST_F(ProtocolHandlerTest, ARecordGoesOutAndAnotherComesBack) {
    logIn();
    connect();
    answer = bytes("00000003");
    EXPECT_TRUE(hello.request({.dwTime = 0x01020304}));
    EXPECT_TRUE(hello.request({.dwTime = 0x01020305}));
    ASSERT_TRUE(stepUntil([&] { return events == "hello:3 hello:3 "; }));
    EXPECT_EQ(heard[0].body, bytes("01020304 0000"));
    EXPECT_EQ(heard[0].head.shMsgID, 15812);
    EXPECT_EQ(heard[0].head.service, 4);
    EXPECT_EQ(heard[0].head.firstWord, -1);
    EXPECT_EQ(heard[0].head.secondWord, -1);
    EXPECT_EQ(heard[0].head.sequence, 1);
    EXPECT_EQ(heard[1].head.sequence, 2);

    events.clear();
    answer = bytes("0000");  // cut: says neither yes nor no
    hello.request({});
    ASSERT_TRUE(stepUntil([&] { return !events.empty(); }));
    EXPECT_EQ(events, "hello:-1 ");
}

TEST_F(ProtocolHandlerTest, ABodyCanBeWrittenFieldByField) {
    logIn();
    connect();
    answer = bytes("0000 00002711 00000000 0000 0002 00000007 00000001 00000008 00000001");
    EXPECT_TRUE(background.request({10001, 87}));
    ASSERT_TRUE(stepUntil([&] { return !backgrounds.empty(); }));
    EXPECT_EQ(heard[0].body, bytes("0000 00002711 0057"));
    EXPECT_EQ(heard[0].head.type, 2);
    EXPECT_EQ(heard[0].signature, account.signature);
    EXPECT_EQ(backgrounds[0].uin, 10001u);
    EXPECT_EQ(backgrounds[0].items, (std::vector<std::int32_t>{7, 8}));
}

TEST_F(ProtocolHandlerTest, NothingLeavesOfARequestThatCannotBeWritten) {
    logIn();
    connect();
    EXPECT_FALSE(hello.request({.dwTime = 1, .nInfoLength = 33}));
    EXPECT_TRUE(hello.request({}));
    ASSERT_TRUE(stepUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(heard[0].head.sequence, 2);
}

TEST_F(ProtocolHandlerTest, AMissingReplyIsReportedOnce) {
    logIn();
    connect();
    hello.request({});
    timers.advance(5s);
    hello.request({});
    timers.advance(14s);
    EXPECT_EQ(events, "");
    timers.advance(1s);
    EXPECT_EQ(events, "hello:-1 ");
    timers.advance(60s);
    EXPECT_EQ(events, "hello:-1 ");

    link.Disconnect();
    EXPECT_FALSE(hello.request({}));
    timers.advance(15s);
    EXPECT_EQ(events, "hello:-1 hello:-1 ") << "a request that could not leave";
}

TEST_F(ProtocolHandlerTest, TheContextOfARequestComesBackWhenTheAnswerDoesNot) {
    struct : IBaseProtocolHandlerEvent {
        void OnTimerOut(std::uint32_t command, std::int32_t context) override {
            missing += std::to_string(command) + ":" + std::to_string(context) + " ";
        }
        std::string missing;
    } session;
    const auto heardMissing = link.AddEventHandler(&session);
    CCommonProtocolHandler common(link, [](const Message&) {});
    logIn();
    connect();
    CEncodeHelper body;
    body.EncodeInt16(7);
    const _tagMsgHead head{.shMsgID = 16033, .firstByte = 9, .service = 160};
    EXPECT_TRUE(common.send(head, body, Signature::Always, 12));
    ASSERT_TRUE(stepUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(heard[0].head.firstByte, 9);
    EXPECT_EQ(heard[0].body, bytes("0007"));
    hello.request({});
    timers.advance(15s);
    EXPECT_EQ(session.missing, "16033:12 15812:-1 ");
}

TEST_F(ProtocolHandlerTest, AnyMessageWithTheCommandEndsTheWaiting) {
    struct Deaf final : IProtocolHandler {
        bool ask(std::int16_t command) { return send({.shMsgID = command}, CEncodeHelper()); }
    } deaf;
    link.RegisterProtocolHandler(deaf);
    logIn();
    connect();
    deaf.ask(361);
    deaf.ask(10401);  // a download, for which nobody sets a time
    ASSERT_TRUE(stepUntil([&] { return heard.size() == 2; }));
    EXPECT_FALSE(timers.isIdle());
    server.send(heard[0].client, {{.shMsgID = 361}});
    EXPECT_TRUE(stepUntil([&] { return timers.isIdle(); }));
    EXPECT_EQ(events, "");
}

TEST_F(ProtocolHandlerTest, NoTimerOutlivesTheHandlerOrItsLink) {
    logIn();
    auto shortLived = std::make_unique<Hello>(link, [](const auto&) {});
    connect();
    shortLived->request({});
    EXPECT_FALSE(timers.isIdle());
    shortLived.reset();
    EXPECT_TRUE(timers.isIdle());

    background.request({1, 2});
    EXPECT_FALSE(timers.isIdle());
    link.Unitialize();
    EXPECT_TRUE(timers.isIdle());
    EXPECT_FALSE(background.request({1, 2}));
}

}  // namespace
}  // namespace SorvGame
