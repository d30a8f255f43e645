/*
 * Runs the link and its session against a frame server on this machine. The game's events are
 * gathered in `told` and the records that reach the server in `heard`; most tests begin with
 * connect, which waits for the three greetings of a new link. steps and stepUntil let the
 * connection work, while timers.advance moves the deadlines on without waiting for them.
 */
#include "hall/community/CommunityLink.h"

#include <filesystem>

#include "base/WholeFile.h"
#include "hall/community/messages/QuickGame.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/platform/files/TestFile.h"
#include "hall/protocol/ProtocolTest.h"
#include "host/FunctionTable.h"
#include "host/Host.h"
#include "messages/community/BrocastMsg.h"
#include "messages/testing/Bytes.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using messages::testing::bytes;

class CommunityLinkTest : public ProtocolTest, ITamboHallEventToGame {
protected:
    CommunityLinkTest() {
        const std::string file = TestFile("87.xml");
        auto phone = std::make_shared<host::FunctionTable>();
        for (const char* name : {"GetSaveFilePath", "GetRootPath"})
            phone->add("com/zankgame/SorvSDK/SorvHelper", name,
                       [folder = std::filesystem::path(file).parent_path().string()] { return folder; });
        host::use(phone);
        list(server.port());

        // What the statistics service hears is the business of UserConfigService_test.cpp.
        server.onMessage = [hear = server.onMessage](const localserver::FrameServer::Request& request) {
            // `hear` is a copy of the handler so far, taken before this one replaces it. Records
            // of service 147 do not reach it and so do not disturb the counts in `heard`.
            if (request.message.head.service != 147) hear(request);
        };
        hall().SetLoginType(LOGINTYPE_LURVI);
        hallEvents = hall().AddHallEvent(this);
        communityLink();
        logIn();
    }
    ~CommunityLinkTest() override {
        // The settings and the host outlive the test, so the next one would find them as this one
        // left them.
        GetServerSettings() = {};
        host::use(nullptr);
    }

    // The server list names this port, and so does the default address.
    void list(std::uint16_t port) {
        const std::string address = "ip=\"127.0.0.1\" port=\"" + std::to_string(port) + "\"";
        const std::string lirra = "<Lirra><LirraURL " + address + "/><SvrGroup svrtype=\"0\"><SvrInfo " +
                                  address + "/></SvrGroup></Lirra>";
        base::replaceFile(TestFile("87.xml"), "<TAMBO>" + lirra + lirra + "</TAMBO>");
        // Read again at once, so that a test can change the port midway.
        hall().part<CMixDataManagerImp>().ReadSvrList();
    }
    static std::uint16_t closedPort() {
        // The server lives until the end of this statement. Its port was free to listen on a
        // moment ago, and now nobody answers there.
        return localserver::FrameServer([](std::uint32_t) { return std::nullopt; }).port();
    }

    CGameHallProtocolManagerImp& session() const { return hall().part<CGameHallProtocolManagerImp>(); }
    CCommunityLink& communityLink() const { return hall().part<CCommunityLink>(); }
    std::string wayOfLastAttempt() const { return session().GetUseDefaultAdd() ? "default " : "list "; }

    void connect() {
        communityLink().ConnectToLirraSvr();
        // Exactly three, so `heard` must be empty beforehand: a test that connects a second time
        // clears it first.
        ASSERT_TRUE(stepUntil([&] { return ProtocolTest::heard.size() == 3; }));
    }

    void OnLirraSvrConnectSuccess() override { told += "up "; }
    void OnLoginStage(LOGIN_STAGE stage, bool ok) override {
        told += "stage" + std::to_string(stage) + (ok ? " " : "! ");
    }
    void OnGetStuffSuccess() override { told += "stuff "; }
    void OnGameLoginEnd() override { told += "end "; }
    // The game is told before the next attempt begins, so this is still the address of the one
    // that failed.
    void OnConnectRetry(eumCONNTYPE, int) override { told += wayOfLastAttempt(); }
    void OnConnectFailed(eumCONNTYPE) override { told += wayOfLastAttempt() + "failed "; }
    void OnConnDisconnect(eumCONNTYPE) override { told += "lost "; }
    void OnLirraSvrCommonProtocolResult(const _tagMsgHead& head,
                                        std::span<const std::uint8_t> body) override {
        told += std::to_string(head.shMsgID) + ":" + std::to_string(body.size()) + " ";
    }

    std::string told;
    hall::Subscription hallEvents;
};

TEST_F(CommunityLinkTest, ConnectsAndSaysWhoIsThere) {
    connect();
    EXPECT_EQ(told, "up stage3 stuff end ");
    const std::string uin = "00002711", client = "00000040", zero = "00000000";
    // 2711 is player 10001, 0057 is game 87 and 000186A0 is 100000. The order matters too, as the
    // records are compared by their place.
    const struct {
        int command, service;
        std::string body;
    } greetings[] = {
        {9907, 99, "0000" + uin + "0057"},
        {7301, 73, uin + zero + client + zero + zero + zero},
        {361, 110, uin + "000186A0" + zero + zero + client},
    };
    for (std::size_t i = 0; i < std::size(greetings); ++i) {
        EXPECT_EQ(heard[i].head.shMsgID, greetings[i].command);
        EXPECT_EQ(heard[i].head.type, 0);
        EXPECT_EQ(heard[i].head.service, greetings[i].service);
        EXPECT_EQ(heard[i].body, bytes(greetings[i].body));
        EXPECT_EQ(heard[i].signature, account.signature);
        EXPECT_EQ(heard[i].dialogId, -3);
    }

    // Giving up the link takes leave first, with a fourth record.
    session().Release();
    ASSERT_TRUE(stepUntil([&] { return heard.size() == 4; }));
    EXPECT_EQ(heard[3].head.shMsgID, 7302);
    EXPECT_EQ(heard[3].body, bytes(uin + zero + zero));
}

TEST_F(CommunityLinkTest, TheFirstMessagingServiceAlsoHasToGiveTheProfile) {
    hall().SetLoginType(LOGINTYPE_ZANK);
    connect();
    // The link is up and nothing else is awaited, but with this login type the profile is missing,
    // so the check stops short of "stuff end".
    EXPECT_EQ(told, "up stage3 ");
}

TEST_F(CommunityLinkTest, EachSeriesHasThreeAttemptsByTurns) {
    list(closedPort());
    // The second series shows that the count of attempts starts again from nothing.
    for (int series = 0; series < 2; ++series) {
        told.clear();
        communityLink().ConnectToLirraSvr();
        // Three attempts of five seconds at most end within 20 seconds. The two retries note
        // "list" and "default", the final failure "list failed".
        for (int i = 0; i < 20; ++i) {
            steps();
            timers.advance(1s);
        }
        EXPECT_EQ(told, "list default list failed ");
    }
    list(server.port());
    told.clear();
    connect();
    EXPECT_EQ(told, "up stage3 stuff end ");
}

TEST_F(CommunityLinkTest, AnAttemptEndsTheOneBeforeIt) {
    session().ConnectToLirraSvr(false);  // would succeed with the next steps
    session().ConnectToLirraSvr(true);   // in a second
    steps();
    EXPECT_EQ(told, "");
    timers.advance(1s);
    // Three greetings and a single "up" show that the first attempt has left no second link
    // behind.
    ASSERT_TRUE(stepUntil([&] { return ProtocolTest::heard.size() == 3; }));
    EXPECT_EQ(told, "up stage3 stuff end ");
}

TEST_F(CommunityLinkTest, NothingConnectsAfterALogout) {
    session().ConnectToLirraSvr(true);  // in a second
    hall().Exit();
    // Long enough for the attempt that was put off by a second, had the logout not ended it.
    timers.advance(10s);
    steps();
    EXPECT_FALSE(session().IsBaseProtocolValid());
    EXPECT_EQ(told, "");

    connect();
    EXPECT_TRUE(communityLink().isInUse());
    hall().Exit();
    EXPECT_FALSE(communityLink().isInUse());
}

TEST_F(CommunityLinkTest, ALostLinkIsToldOnceAndLeavesNothingBehind) {
    connect();
    told.clear();
    // If these bytes were kept, they would stand before the first frame of the next link and spoil
    // it. That the record below arrives whole, with the five bytes of "order", shows that they are
    // gone.
    server.write(heard[0].client, bytes("0040 0000 00"));  // the beginning of a frame
    steps();
    server.hangUp(heard[0].client);
    ASSERT_TRUE(stepUntil([&] { return !told.empty(); }));
    steps();
    EXPECT_EQ(std::exchange(told, ""), "lost ");

    heard.clear();
    connect();  // the request for the pictures, which got no answer, goes out again
    server.send(heard[0].client, {{.shMsgID = 14710}, "order"});
    ASSERT_TRUE(stepUntil([&] { return told.ends_with("14710:5 "); }));
    // No "end" this time: loginEnded_ is still set from the first link, and the game hears of the
    // login's end once.
    EXPECT_EQ(told, "up stage3 stuff 14710:5 ");
}

TEST_F(CommunityLinkTest, ALineOnWhichNothingComesAnyMoreIsGivenUp) {
    constexpr std::int16_t kOwnPictures = 9907;
    const auto pass = [this](std::chrono::seconds time) {
        timers.advance(time);
        steps();
    };
    answer = bytes("0000");
    connect();
    steps();
    pass(60s);  // nobody owes anything
    told.clear();
    heard.clear();

    // From here on the server is silent, so the next request remains unanswered.
    answer.reset();
    session().RequestBackground(1);
    pass(29s);
    EXPECT_EQ(heard.size(), 1u);
    // After 30 seconds without an answer the session asks for something itself, to see whether the
    // line still lives.
    pass(1s);
    ASSERT_EQ(heard.size(), 2u);
    EXPECT_EQ(heard[1].head.shMsgID, kOwnPictures);
    pass(14s);
    // Sent 44 seconds after the request, one before the line would be given up. It answers neither
    // request, yet any record is a sign of life.
    server.send(heard[0].client, {{.shMsgID = 11004}, "of something else"});
    steps();
    pass(60s);
    EXPECT_EQ(told.find("lost"), told.npos) << "it lives";

    session().RequestBackground(1);
    pass(44s);
    EXPECT_EQ(told.find("lost"), told.npos);
    // 30 seconds until the session asks and 15 more for an answer: at 44 the link still stands, at
    // 45 it is lost.
    pass(1s);
    EXPECT_TRUE(told.ends_with("lost ")) << told;
    EXPECT_EQ(session().refusals(), 0) << "nobody has hung up";
}

TEST_F(CommunityLinkTest, AReconnectionLastsUntilTheNextAttemptHasEnded) {
    connect();
    session().StartReConnecting();
    // The game hears of the loss at once, though the server has not hung up.
    EXPECT_TRUE(told.ends_with("lost "));
    EXPECT_TRUE(session().IsReConnecting());
    heard.clear();
    connect();
    EXPECT_FALSE(session().IsReConnecting());
}

TEST_F(CommunityLinkTest, CarriesTheRecordsOfOthersBothWays) {
    connect();
    server.send(heard[0].client, {{.shMsgID = 11016}, "nobody asked"});
    steps();
    // Drops what the record that nobody asked for may have brought, so that the answer to the
    // request stands alone.
    told.clear();
    answer = bytes("0102");
    EXPECT_TRUE(session().common().send({.shMsgID = 11016, .service = 110},
                                        BrocastMsg::CReqBrocastMessage{.dwM_unUin = 7}));
    ASSERT_TRUE(stepUntil([&] { return !told.empty(); }));
    EXPECT_EQ(told, "11016:2 ");
    EXPECT_EQ(heard[3].head.service, 110);
    EXPECT_EQ(heard[3].body, bytes("00000007 00000000 00000000"));
}

TEST_F(CommunityLinkTest, FindsARoom) {
    connect();
    std::string found;
    CommunityRequests::CQuickSvrProtocolHandlerImp quickGame(session().link(), [&](const auto& reply) {
        const auto& room = reply.stSearchResultInfo;
        found = std::to_string(room.iResultID) + " " + std::to_string(room.dwSceneID) + " " +
                std::to_string(room.nSvrID) + " " + std::to_string(room.nRoomID);
    });
    const auto search = [&](QuickGame by, std::uint32_t id) {
        return quickGame.request(quickGameRequest(hall(), by, id));
    };

    // The rooms below a node, then those of a scene: nothing of the first search may be left in the second.
    const std::string head = "00 00000001 00000040 00000057 0057 00 64 ";
    const std::string scene = head + "00000003 0C 000153D9 00000057 0000 0000";
    EXPECT_TRUE(search(QuickGame::Node, 5));
    ASSERT_TRUE(stepUntil([&] { return heard.size() == 4; }));
    EXPECT_EQ(heard[3].body, bytes(head + "00000005 0E 00000005 00000057 0057 FFFFFFFF"));

    // The reply repeats the search and then gives result 0, scene 87001 (000153D9), server 7 and
    // room 9, which `found` puts together.
    answer = bytes(scene + "00000000 0000 000153D9 00000057 0007 0009 0064 0000 00 0000 0000 0000");
    EXPECT_TRUE(search(QuickGame::Scene, 87001));
    ASSERT_TRUE(stepUntil([&] { return !found.empty(); }));
    EXPECT_EQ(heard[4].head.service, 47);
    EXPECT_EQ(heard[4].body.size(), 34u);
    EXPECT_EQ(heard[4].body, bytes(scene));
    EXPECT_EQ(found, "0 87001 7 9");
}

}  // namespace
}  // namespace SorvGame
