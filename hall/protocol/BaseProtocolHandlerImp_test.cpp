#include "hall/protocol/BaseProtocolHandlerImp.h"

#include "hall/core/net/LoopbackPeer.h"
#include "hall/protocol/Package.h"
#include "hall/protocol/ProtocolTest.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using messages::testing::bytes;

struct Ear final : IProtocolHandler {
    explicit Ear(std::function<void(const Message&)> onMessage) { receive(7, std::move(onMessage)); }
    bool say(BytesView text, Signature signature = Signature::WhenNeeded) {
        CEncodeHelper body;
        body.EncodeBuffer(text);
        return send({.shMsgID = 7}, body, signature);
    }
};

class LinkTest : public ProtocolTest, protected IBaseProtocolHandlerEvent {
protected:
    void OnConnConnected(bool success, int) override { events += success ? "connected " : "failed "; }
    void OnConnDisConnect() override { events += "lost "; }
    void OnReleaseConn() override { events += "released "; }

    Bytes package(Bytes message) const {
        return writePackage({{.uin = account.uin}, CSymmetryCrypt().SymEnCrypt(message, account.key)});
    }
    static Bytes message(std::string_view text) { return writeMessage({{.shMsgID = 7}, text}); }

    std::string events;
    std::string said;
    Ear ear{[this](const Message& message) { said.append(message.body.begin(), message.body.end()); }};
    hall::Subscription linkEvents = link.AddEventHandler(this);
};

TEST_F(LinkTest, TheWholeExamplePackagesPassTheLink) {
    const auto hello = bytes(
        "003000000000012c012c000027111100"
        "d22addf92c04f9a31211f13958fe9752f1f0aa3e6d75c8eb3d33756f0be68c4c");
    const auto reply = bytes(
        "00300000ffffffff0000000027111100"
        "fae3f1756f3aeff06539bdad38df5c03ec32376c5df05eeb42fde170d89119a7");
    struct Hello final : IProtocolHandler {
        explicit Hello(std::string& said) {
            receive(15812, [&](const Message& message) { said = std::to_string(message.body.size()); });
        }
        void say() {
            CEncodeHelper body;
            body.EncodeInt32(0x00010203);
            body.EncodeInt16(0);
            send({.shMsgID = 15812, .service = 4, .secondWord = 300}, body);
        }
    } handler(said);
    LoopbackPeer peer;
    CBaseProtocolHandlerImp fixed(hall(), LinkKind::Framed,
                                  [](std::span<std::uint8_t> random) { std::ranges::fill(random, 0); });
    fixed.RegisterProtocolHandler(handler);
    fixed.SetProtocolHeadField(300);
    logIn();
    EXPECT_TRUE(fixed.ConnectToServer("127.0.0.1", peer.port()));
    ASSERT_TRUE(stepUntil([&] { return fixed.IsBaseProtocolValid() && peer.accept(); }));
    handler.say();
    Bytes sent;
    ASSERT_TRUE(stepUntil([&] { return !(sent = peer.read()).empty(); }));
    EXPECT_EQ(sent, hello);
    peer.write(reply);
    ASSERT_TRUE(stepUntil([&] { return !said.empty(); }));
    EXPECT_EQ(said, "4");

    // As the login type names the player, in the clear, and with flags of the sender's own.
    ASSERT_TRUE(fixed.SendPackage(message("hi"), Signature::WhenNeeded, kKnownByLogin | 0x22, {}));
    ASSERT_TRUE(stepUntil([&] { return !(sent = peer.read()).empty(); }));
    const auto package = readPackage(sent);
    ASSERT_TRUE(package);
    EXPECT_EQ(package->head.sdialogID, -1);
    EXPECT_EQ(sent[14], 0x32);
    EXPECT_EQ(Bytes(package->body.begin(), package->body.end()), message("hi"));
}

TEST_F(LinkTest, GoodPackagesArriveHoweverTheyAreCutAndBadOnesDoNothing) {
    logIn();
    connect(ear);
    ear.say("hello");
    ASSERT_TRUE(stepUntil([&] { return !heard.empty(); }));
    const auto write = [&](const Bytes& bytes) {
        server.write(heard[0].client, bytes);
        steps(3);
    };
    auto lengthWord = [](std::uint16_t length) {
        Bytes bytes = message("bad");
        bytes[14] = length >> 8;
        bytes[15] = length;
        return bytes;
    };

    Bytes two = package(message("1"));
    const Bytes second = package(message("2"));
    two.insert(two.end(), second.begin(), second.end());
    write(two);
    const Bytes split = package(message("3"));
    write({split.begin(), split.begin() + 1});
    write({split.begin() + 1, split.begin() + 30});
    write({split.begin() + 30, split.end()});

    write(writePackage({{}, CSymmetryCrypt().SymEnCrypt(message("bad"), CryptKey{1})}));
    write(bytes("0012 0000 ffffffff 0000 00002711 10 ff 0000"));  // its signature would be longer than itself
    write(bytes("0005 0000 ff"));
    for (int length : {0, 1, 6, 19, 0xFFFF}) write(package(lengthWord(length)));
    write(package({}));
    write(writePackage({{.isEncrypted = false}, message("4")}));
    EXPECT_TRUE(stepUntil([&] { return said.size() >= 4; }));
    EXPECT_EQ(said, "1234");
    EXPECT_EQ(events, "connected ");
}

TEST_F(LinkTest, NothingLeavesBeforeALogin) {
    connect(ear);
    EXPECT_FALSE(ear.say("early"));
    account.key = {};
    logIn();
    EXPECT_FALSE(ear.say("with a key that everybody knows"));
    account.key = {1, 2, 3};
    logIn();
    EXPECT_TRUE(ear.say("now"));
    ASSERT_TRUE(stepUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(heard[0].body, bytes("6e6f77"));
}

TEST_F(LinkTest, TheHeadTellsHowThePlayerIsKnown) {
    const struct {
        std::int32_t headField;
        int loginType;
        Signature signature;
        std::int16_t dialogId;
        bool isSigned;
    } cases[] = {
        {-1, 0, Signature::WhenNeeded, -1, true},           {-1, 1, Signature::WhenNeeded, -3, true},
        {-1, 2, Signature::WhenNeeded, -3, true},           {-1, 4, Signature::WhenNeeded, -4, true},
        {-1, 7, Signature::WhenNeeded, 0, false},           {-1, 7, Signature::Always, 0, true},
        {0x12345, 2, Signature::WhenNeeded, 0x2345, false}, {0, 2, Signature::Always, 0, true},
    };
    logIn();
    connect(ear);
    for (const auto& c : cases) {
        hall().SetLoginType(static_cast<LOGINTYPE>(c.loginType));
        link.SetProtocolHeadField(c.headField);
        heard.clear();
        ear.say("", c.signature);
        ASSERT_TRUE(stepUntil([&] { return !heard.empty(); }));
        EXPECT_EQ(heard[0].dialogId, c.dialogId) << c.headField << " " << c.loginType;
        EXPECT_EQ(heard[0].signature, c.isSigned ? account.signature : Bytes());
    }
}

TEST_F(LinkTest, AMessageReachesAllWhoHaveItsCommandUnlessTheyAreGone) {
    auto removed = std::make_unique<Ear>([this](const Message&) { said += "removed "; });
    Ear remover([&](const Message&) {
        said += "remover ";
        removed.reset();
    });
    logIn();
    connect(remover, *removed, ear);
    link.ReceiveMessage(message("last"));
    EXPECT_EQ(said, "remover last");

    said.clear();
    link.ReceiveMessage(message("last"), CBaseProtocolHandlerImp::Receivers::First);
    EXPECT_EQ(said, "remover ");

    said.clear();
    Ear ender([this](const Message&) {
        said += "end";
        link.Unitialize();
    });
    Ear late([this](const Message&) { said += "late"; });
    link.RegisterProtocolHandler(ender);
    link.RegisterProtocolHandler(late);
    link.ReceiveMessage(message("last "));
    EXPECT_EQ(said, "remover last end");
}

TEST_F(LinkTest, TheOwnerHearsWhatBecomesOfTheConnection) {
    logIn();
    connect(ear);
    EXPECT_EQ(events, "connected ");
    events.clear();
    connect(ear);
    EXPECT_EQ(events, "released connected ");

    events.clear();
    link.DoSimulatorDisconnect();
    EXPECT_EQ(events, "released lost ");
    EXPECT_FALSE(link.IsBaseProtocolValid());
    EXPECT_FALSE(ear.say("into the void"));
    EXPECT_FALSE(link.SendRaw("text"));

    events.clear();
    link.ReConnect();
    EXPECT_TRUE(stepUntil([&] { return link.IsBaseProtocolValid(); }));
    link.ReConnect();
    EXPECT_EQ(events, "connected ");
    EXPECT_EQ(link.GetConnectPort(), server.port());

    events.clear();
    connect(ear);
    ear.say("hello");
    ASSERT_TRUE(stepUntil([&] { return !heard.empty(); }));
    server.hangUp(heard[0].client);
    ASSERT_TRUE(stepUntil([&] { return !link.IsBaseProtocolValid(); }));
    EXPECT_EQ(events, "released connected lost ");
}

TEST_F(LinkTest, ConnectionsGoBackToThePool) {
    link.Unitialize();
    EXPECT_FALSE(link.ConnectToServer("127.0.0.1", server.port()));
    EXPECT_FALSE(link.SendRaw("text"));
    const auto connects = [this](CBaseProtocolHandlerImp& other) {
        return other.ConnectToServer("127.0.0.1", server.port());
    };
    for (int i = 0; i < 3; ++i) {
        std::vector<std::unique_ptr<CBaseProtocolHandlerImp>> others(6);
        for (auto& other : others) other = std::make_unique<CBaseProtocolHandlerImp>(hall());
        EXPECT_TRUE(connects(*others[4]));
        EXPECT_FALSE(connects(*others[5])) << "all are taken";
    }
}

}  // namespace
}  // namespace SorvGame
