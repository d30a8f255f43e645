#include "hall/protocol/ProtocolHandler.h"

#include "hall/protocol/DecodeHelper.h"
#include "hall/protocol/ProtocolTest.h"
#include "messages/room/BexoGameSvr.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using namespace BexoGameSvr;
using messages::testing::bytes;

struct HelloEvent : JBX::IEvent {
    virtual void OnSayHelloResult(const CResponseHelloBXGPara&) {}
};

class Hello final : public IProtocolHandlerImpl<HelloEvent> {
public:
    Hello() { receive(15812, &HelloEvent::OnSayHelloResult); }
    bool SayHello(const CRequestHelloBXGPara& hello, std::int16_t playerId) {
        return send({.shMsgID = 15812, .service = 4, .secondWord = playerId}, hello);
    }
};

struct Background {
    std::uint32_t uin;
    std::uint16_t result;
    std::vector<std::int32_t> items;
};

struct BackgroundEvent : JBX::IEvent {
    virtual void OnResponseBackground(const Background&) {}
};

class QueryBackground final : public IProtocolHandlerImpl<BackgroundEvent> {
public:
    QueryBackground() {
        receive(9907, [this](const Message& message) {
            CDecodeHelper in(message.body);
            in.Skip(2);
            Background background{
                .uin = static_cast<std::uint32_t>(in.DecodeInt32()), .result = 0, .items = {}};
            in.Skip(4);
            background.result = in.DecodeInt16();
            for (std::uint16_t count = in.DecodeInt16(); count && in.isComplete(); --count) {
                background.items.push_back(in.DecodeInt32());
                in.Skip(4);
            }
            FireEvent(&BackgroundEvent::OnResponseBackground, background);
        });
    }
    bool RequestBackground(std::uint32_t uin, std::int16_t gameId) {
        CEncodeHelper body;
        body.EncodeInt16(0);
        body.EncodeInt32(uin);
        body.EncodeInt16(gameId);
        return send({.shMsgID = 9907, .service = 99}, body, Signature::Always);
    }
};

class ProtocolHandlerTest : public ProtocolTest, protected HelloEvent, protected BackgroundEvent {
protected:
    void OnSayHelloResult(const CResponseHelloBXGPara& reply) override {
        events += "hello:" + std::to_string(static_cast<std::int32_t>(reply.dwResultID)) + " ";
    }
    void OnResponseBackground(const Background& reply) override { backgrounds.push_back(reply); }
    void OnTimerOut(std::uint32_t command, std::int32_t) override {
        events += "late:" + std::to_string(command) + " ";
    }

    Hello hello;
    QueryBackground background;
    std::string events;
    std::vector<Background> backgrounds;
    hall::Subscription subscriptions[2] = {hello.AddEventHandler(this), background.AddEventHandler(this)};
};

TEST_F(ProtocolHandlerTest, ARecordGoesOutAndAnotherComesBack) {
    logIn();
    connect(hello, background);
    answer = bytes("00000003");
    EXPECT_TRUE(hello.SayHello({.dwTime = 0x01020304}, 300));
    EXPECT_TRUE(hello.SayHello({.dwTime = 0x01020305}, 300));
    ASSERT_TRUE(stepUntil([&] { return events == "hello:3 hello:3 "; }));
    EXPECT_EQ(heard[0].body, bytes("01020304 0000"));
    EXPECT_EQ(heard[0].head.shMsgID, 15812);
    EXPECT_EQ(heard[0].head.service, 4);
    EXPECT_EQ(heard[0].head.firstWord, -1);
    EXPECT_EQ(heard[0].head.secondWord, 300);
    EXPECT_EQ(heard[0].head.sequence, 1);
    EXPECT_EQ(heard[1].head.sequence, 2);

    events.clear();
    answer = bytes("0000");  // cut: says neither yes nor no
    hello.SayHello({}, 300);
    ASSERT_TRUE(stepUntil([&] { return !events.empty(); }));
    EXPECT_EQ(events, "hello:-1 ");
}

TEST_F(ProtocolHandlerTest, ABodyCanBeWrittenFieldByField) {
    logIn();
    connect(hello, background);
    answer = bytes("0000 00002711 00000000 0000 0002 00000007 00000001 00000008 00000001");
    EXPECT_TRUE(background.RequestBackground(10001, 87));
    ASSERT_TRUE(stepUntil([&] { return !backgrounds.empty(); }));
    EXPECT_EQ(heard[0].body, bytes("0000 00002711 0057"));
    EXPECT_EQ(heard[0].signature, account.signature);
    EXPECT_EQ(backgrounds[0].uin, 10001u);
    EXPECT_EQ(backgrounds[0].items, (std::vector<std::int32_t>{7, 8}));
}

TEST_F(ProtocolHandlerTest, NothingLeavesOfARequestThatCannotBeWritten) {
    logIn();
    connect(hello);
    EXPECT_FALSE(hello.SayHello({.dwTime = 1, .nInfoLength = 33}, 300));
    EXPECT_TRUE(hello.SayHello({}, 300));
    ASSERT_TRUE(stepUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(heard[0].head.sequence, 2);
}

TEST_F(ProtocolHandlerTest, AMissingReplyIsReportedOnce) {
    logIn();
    connect(hello, background);
    hello.SayHello({}, 300);
    timers.advance(5s);
    hello.SayHello({}, 300);
    timers.advance(14s);
    EXPECT_EQ(events, "");
    timers.advance(1s);
    EXPECT_EQ(events, "late:15812 ");
    timers.advance(60s);
    EXPECT_EQ(events, "late:15812 ");

    link.Disconnect();
    EXPECT_FALSE(hello.SayHello({}, 300));
    timers.advance(15s);
    EXPECT_EQ(events, "late:15812 late:15812 ") << "a request that could not leave";
}

TEST_F(ProtocolHandlerTest, AnyMessageWithTheCommandEndsTheWaiting) {
    struct Deaf final : IProtocolHandlerImpl<JBX::IEvent> {
        bool ask(std::int16_t command) { return send({.shMsgID = command}, CEncodeHelper()); }
    } deaf;
    const auto answers = deaf.AddEventHandler(static_cast<HelloEvent*>(this));
    logIn();
    connect(deaf);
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
    auto shortLived = std::make_unique<Hello>();
    connect(*shortLived, background);
    shortLived->SayHello({}, 300);
    EXPECT_FALSE(timers.isIdle());
    shortLived.reset();
    EXPECT_TRUE(timers.isIdle());

    background.RequestBackground(1, 2);
    EXPECT_FALSE(timers.isIdle());
    link.Unitialize();
    EXPECT_TRUE(timers.isIdle());
    EXPECT_FALSE(background.RequestBackground(1, 2));
}

}  // namespace
}  // namespace SorvGame
