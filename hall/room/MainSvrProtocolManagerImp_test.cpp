/*
 * Drives the room session against a simulated server and checks what it tells the game, what it
 * sends and when it gives up. Most tests enter a room, disturb the link or the server, let time go
 * by with pass() or pending work run with steps(), and compare the collected strings. takeTold()
 * and takeHeard() empty what they return, so each comparison covers only what came since the last
 * one. In those strings reconnect0 opens a way back, reconnect2 ends it in the room, reconnect3 in
 * a running game, and reconnect1 says that the attempts are over. A few tests look at the login
 * request, the version number and the gateway header alone.
 */
#include "hall/room/MainSvrProtocolManagerImp.h"

#include "hall/core/InviteData.h"
#include "hall/core/net/NetManagerImp.h"
#include "hall/log/Log.h"
#include "hall/room/LoginRequest.h"
#include "hall/room/RoomTest.h"

namespace SorvGame {
namespace {

using namespace BexoGameSvr;
using namespace std::chrono_literals;
using messages::testing::bytes;

// Adds the hall's events to what RoomTest collects: the ping times and the commands to the game's
// interface get their own members, while lateness goes into the common string.
class RoomSessionTest : public RoomTest, ITamboHallEventToGame {
protected:
    void OnResponsePing(int milliseconds) override { pings.push_back(milliseconds); }
    // Written into the same string as the session's events, so a test also checks the order
    // between the two.
    void OnRoomSvrLate(bool isLate) override { told += isLate ? "late " : "answers "; }
    // Number and text follow each other without a gap: command 0 with the text 房满 is kept as
    // "0房满".
    void OnCallGameUICmd(eumCALLGAMEUICMD command, const std::string& text) override {
        commands += std::to_string(command) + text;
    }

    std::vector<int> pings;
    std::string commands;
    // Declared last, so that the members its events write to exist before the subscription starts
    // and outlive it.
    hall::Subscription hallEvents = hall().AddHallEvent(this);
};

TEST_F(RoomSessionTest, FramesHaveTheSizesThatTheServerKnows) {
    // The names are set before enterRoom(), because the login is built from what the hall knows at
    // that moment, and its length counts in the sizes below.
    account.signature = Bytes(20);
    logIn();
    hall().part<CZankLoginInfoImp>().SetZankInfoNickName("Tester");
    hall().part<CGameLogin>().SetLoginInfo("openid_8", "token", LOGINTYPE_LURVI);
    std::string sizes;
    server.onFrame = [&](bool fromClient, BytesView frame) {
        if (fromClient) sizes += std::to_string(frame.size()) + " ";
    };
    enterRoom();
    // The gateway's header goes ahead of the frames as plain text and is not among the sizes,
    // which hold just the routing request and the login.
    EXPECT_EQ(server.header, "kvd_l7_forward\r\nHost: gamesvrid12." +
                                 hall().part<CMixDataManagerImp>().GetMainsvrKvdHost() + ":843\r\n\r\n");
    EXPECT_EQ(sizes, "84 148 ");

    auto& table = session().table();
    CRequestTalkOnTableBXG talk{.nTableID = 2, .nTalkID = 1, .nMsgLength = 13};
    // The steps run in order on one session, and leaving has to stay last, as the others need the
    // room. A size ends in a blank because the frame callback adds one, so a step that sent two
    // frames would not match.
    const struct {
        std::string size;
        std::function<void()> act;
        int command, service, firstWord, secondWord;
        std::string body;  // or its end
    } steps[] = {
        {"48 ", [&] { pass(5s); }, 15812, 4, -1, kPlayer, "0000"},
        {"56 ", [&] { table.RequestSitDown(5, 2); }, 15803, 2, -1, kPlayer, "00000003 0000 ffff ffff 0000"},
        {"96 ", [&] { table.SendGameMessage(Bytes(39)); }, 15813, 3, -1, kPlayer, std::string(78, '0')},
        {"56 ", [&] { table.ReadyGame(); }, 15810, 2, -1, kPlayer, "0000 0005 ffff 0000"},
        {"72 ", [&] { table.SendGameMessage(Bytes(16)); }, 15813, 3, -1, kPlayer,
         "0010" + std::string(32, '0')},
        {"92 ", [&] { table.TalkOnTable(7, talk); }, 15821, 3, 7, 1,
         "0002 ffff 0001 000d" + std::string(26, '0')},
        {"48 ", [&] { session().LeaveRoom(); }, 15802, 1, -1, kPlayer, "0000"},
    };
    for (const auto& step : steps) {
        sizes.clear();
        step.act();
        this->steps();
        EXPECT_EQ(sizes, step.size) << step.command;
        EXPECT_EQ(lastHead.shMsgID, step.command);
        EXPECT_EQ(lastHead.service, step.service);
        EXPECT_EQ(lastHead.firstWord, step.firstWord);
        EXPECT_EQ(lastHead.secondWord, step.secondWord);
        const Bytes end = bytes(step.body);
        // Both sides are compared from the back, so a step need only give the end of the body. A
        // body shorter than that end fails, since the lengths then differ.
        EXPECT_TRUE(std::ranges::equal(lastBody | std::views::reverse | std::views::take(end.size()),
                                       end | std::views::reverse))
            << step.command;
    }
}

TEST_F(RoomSessionTest, SaysWhoComesAndNothingElse) {
    hall().part<CZankLoginInfoImp>().SetZankInfoNickName(std::string(64, 'n'));
    hall().part<CZankLoginInfoImp>().SetHeadUrl(std::string(300, 'u'));
    hall().part<CGameLogin>().SetLoginInfo(std::string(200, 'o'), "token", LOGINTYPE_LURVI);
    hall().SetMatchID(9);
    GetInviteData() = {.inviterUin = 8};
    // The ticket gets its unit, type 4, only when it has a length that fits: 128 bytes go in,
    // while 200 bytes and an empty ticket are left out whole, not cut. The order of the units is
    // checked too.
    const struct {
        std::size_t ticketSize;
        std::vector<int> units;
    } cases[] = {{200, {10012, 10017, 10020}}, {128, {10012, 4, 10017, 10020}}, {0, {10012, 10017, 10020}}};
    for (const auto& [ticketSize, units] : cases) {
        last().setTicketKey(std::string(ticketSize, 't'));
        const auto request = makeLoginRequest(hall(), 1);
        std::vector<int> types;
        for (const auto& unit : unitsOf(*request)) types.push_back(unit.nType);
        EXPECT_EQ(types, units);
        const auto& info = request->stClientInfo;
        // Names that are too long are cut instead: 64 letters to 40, an address of 300 to 255.
        // Their lengths count the closing zero, 41 and 256, but that of the open ID doesn't: 200
        // are cut to 128.
        EXPECT_EQ(info.text_szNick(), std::string(40, 'n'));
        EXPECT_EQ(info.text_szHeadUrl(), std::string(255, 'u'));
        EXPECT_EQ(info.nNickLen, 40 + 1);  // with the zero
        EXPECT_EQ(info.nHeadUrlLen, 255 + 1);
        EXPECT_EQ(info.nOpenIDLen, 128);
        EXPECT_TRUE(gemlo_pdx::packRequest(*request));
    }
    // The invitation is not part of the fixture, so it is emptied here to keep it out of the
    // logins of later tests.
    GetInviteData() = {};
}

TEST(RoomLogin, VersionIsANumber) {
    const struct {
        std::string_view text;
        int clientType;
        std::uint32_t number;
    } cases[] = {
        {"1.46.2.0", 64, 0x012E0200},
        {"1.46.2.0", 13, 0x012E0002},
        {"2.5", 64, 0x02050000},
        {"1.2.3.4.5", 64, 0x05020304},
        {"", 64, 0},
    };
    for (const auto& c : cases) EXPECT_EQ(clientVersion(c.text, c.clientType), c.number) << c.text;
}

TEST(RoomLogin, TheGatewayIsOneHost) {
    EXPECT_TRUE(forwardHeader(12, "gate.example", 843));
    // A line break would start a further header line and a blank would split the value, so such a
    // host gets no header at all; nor does one of 250 letters.
    for (const std::string& host : {std::string("a\r\nHost: b"), std::string("a b"), std::string(250, 'a')})
        EXPECT_FALSE(forwardHeader(12, host, 843)) << host;
}

TEST_F(RoomSessionTest, ShowsWhyItWasRefusedOnce) {
    // A reply begins with the result in four bytes and the length of the text in two, then the
    // text in GBK: 0000000A is result 10, and the four bytes B7BF C2FA are shown as 房满. A reply
    // that breaks off or claims more text than it has counts as result -1, even where its result
    // says 0.
    const struct {
        std::string reply, told, shown, command;
    } cases[] = {
        {"0000000A 0004 B7BF C2FA", "connected refused10 reconnect1 ", "房满", "0房满"},
        {"00000066 0000", "connected refused102 reconnect1 ", "", "12"},
        {"", "connected refused-1 reconnect1 ", "", "0"},               // no reply to speak of is no success
        {"00000000 7530", "connected refused-1 reconnect1 ", "", "0"},  // a text of 30000 bytes
        {"00000000 0000 00000000", "connected refused-1 reconnect1 ", "", "0"},  // who he is there is missing
    };
    for (const auto& c : cases) {
        answers[15801] = bytes(c.reply);
        session().StartConnectToMainServer();
        steps();
        EXPECT_EQ(takeTold(), c.told);
        EXPECT_EQ(std::exchange(shown, {}), c.shown);
        EXPECT_EQ(std::exchange(commands, {}), c.command);
        EXPECT_FALSE(session().IsBaseProtocolValid());
        // A refusal is final: in the next 20 seconds there is no new attempt and no second
        // message.
        pass(20s);
        EXPECT_EQ(takeTold(), "");
    }
    // This shorter reply is still accepted, because it reaches as far as the player's number,
    // 0000012C or 300. The details it lacks are filled with the hall's own UIN.
    answers[15801] =
        bytes("00000000 0000 00000000 0000 00000000 00000000 00000000 0000012C");  // an older server
    session().StartConnectToMainServer();
    steps();
    EXPECT_EQ(session().GetPlayerID(), 300u);
    EXPECT_EQ(session().getPlayerDetailInfo().dwPlayerUin, hall().GetUIN())
        << "though it says nothing of him";
}

TEST_F(RoomSessionTest, GivesUpAfterThreeAttempts) {
    // Counts failed connections at the network layer, since the session tells of the series only
    // once, at its end.
    struct : INetEvent {
        void OnConnConnected(ITCPConnection&, bool success, int) override { failed += !success; }
        int failed = 0;
    } attempts;
    const auto counted = hall().part<CNetManagerImp>().AddEventHandler(&attempts);
    server.goDown();
    session().StartConnectToMainServer();
    steps();
    EXPECT_EQ(takeTold(), "reconnect1 failed-11 ");
    EXPECT_EQ(std::exchange(attempts.failed, 0), 3);

    server.comeBack();
    enterRoom();
    server.goDown();
    steps();
    // On a first entry the three attempts fail at once, within steps(). On the way back they are
    // spread over up to 10 seconds, to give a server that restarts some time.
    EXPECT_EQ(takeTold(), "reconnect0 reconnecting ");
    EXPECT_TRUE(session().IsReConnecting());
    pass(10s);
    EXPECT_EQ(takeTold(), "reconnect1 left-1 in vain failed-11 ");
    pass(60s);
    EXPECT_EQ(takeTold(), "");
    EXPECT_EQ(attempts.failed, 3);
}

TEST_F(RoomSessionTest, AShortLossOfTheNetworkCostsNothing) {
    enterRoom();
    answers[15801] = loginReply(301, 3);
    answers[15806] = bytes("00000000 0002 0001 2718 0003 0001 41");  // one frame of the game
    server.goDown();
    steps();
    // The last of the three attempts falls between 8 and 10 seconds, so a server that is back
    // after 8 is still found.
    pass(8s);
    // What is sent while the link is down is dropped, not kept for later: the server hears only
    // the route, the login and the request for the position, 15806. The position makes up for it.
    session().table().SendGameMessage("lost");
    server.comeBack();
    pass(2s);
    EXPECT_EQ(takeTold(),
              "reconnect0 reconnecting connected in game seat0 users1 game() game() game(A) reconnect3 ");
    EXPECT_EQ(takeHeard(), "7601 15801 15806");
    EXPECT_EQ(session().GetPlayerID(), 301u);
}

TEST_F(RoomSessionTest, NoticesAServerThatFallsSilent) {
    enterRoom();
    hall().SetUploadLog(true);
    // A hello leaves every 5 seconds. The one at 5 is answered; those at 10, 15 and 20 are not.
    // "late" comes 3 seconds after the first of them, at 13, and the link is given up at 25, when
    // the third has waited its 5 seconds. Each of the three counts as a ping of 5000.
    pass(5s);
    EXPECT_EQ(pings, std::vector{0});
    isSilent = true;
    pass(7s);
    EXPECT_EQ(takeTold(), "");
    pass(1s);
    EXPECT_EQ(takeTold(), "late ");
    pass(11s);
    EXPECT_EQ(takeTold(), "");
    isSilent = false;
    pass(1s);
    EXPECT_EQ(takeTold(), "upload reconnect0 reconnecting connected entered reconnect2 ");
    EXPECT_EQ(pings, (std::vector{0, 5000, 5000, 5000}));
}

TEST_F(RoomSessionTest, AnHourOfSleepMakesNoSlowLine) {
    enterRoom();
    // Clock and timers are moved by hand, without steps(), so that the answer to the hello is read
    // only after the hour. That hour must not count as the time the line takes to answer, or the
    // silence that follows would not be called late within 13 seconds.
    clock += 5s;
    timers.advance(5s);  // a hello leaves, and the device falls asleep
    clock += 1h;
    steps();
    isSilent = true;
    pass(13s);
    EXPECT_EQ(takeTold(), "late ");
}

TEST_F(RoomSessionTest, TheLogTellsHowTheRoomWasLost) {
    std::string log;
    hall::setLogSink([&](const hall::LogEntry& entry) {
        if (entry.module == "ROOM") (log += entry.text) += "\n";
    });
    enterRoom();
    isSilent = true;
    pass(20s);
    isSilent = false;
    pass(10s);
    // The notice carries player 0000012C, which is 300, then table 2 and seat 3 as the log names
    // them.
    notice(15809, "0001 0000000C 0000012C 0005 0002 0003 0000");
    server.goDown();
    pass(20s);
    // The sink writes to a local string, so it has to be taken out before the test ends.
    hall::setLogSink(nullptr);
    EXPECT_EQ(log,
              "OnSayHelloReponseTimeOut\n"
              "OnStartReconnect\n"
              "no way into the room since 10000 ms\n"
              "EGEID_KICKED of player 300, table 2, seat 3\n"
              "OnStartReconnect\n"
              "attempt 1 to reach the room server failed: it refused\n"
              "attempt 2 to reach the room server failed: it refused\n"
              "attempt 3 to reach the room server failed: it refused\n"
              "OnConnMainSvrFailed -11\n");
}

TEST_F(RoomSessionTest, OnTheWayBackALoginWithoutAnAnswerIsSoonTriedAgain) {
    const std::string login = "7601 15801";
    isSilent = true;
    session().StartConnectToMainServer();
    steps();
    // A first entry waits for its answer for 30 seconds, and the game merely hears of the delay.
    // On the way back, below, the login is repeated after 10.
    pass(29s);
    EXPECT_EQ(takeHeard(), login) << "a first entry has time";
    EXPECT_EQ(takeTold(), "connected timeout15801 ") << "but the game may say that it lasts";
    isSilent = false;
    pass(1s);
    isSilent = true;
    session().DoSimulatorDisconnect();
    steps();
    takeHeard();
    pass(9s);
    EXPECT_EQ(takeHeard(), "") << "over a slow line it is still coming";
    pass(1s);
    EXPECT_EQ(takeHeard(), login);
    pass(50s);
    takeHeard();
    pass(9s);
    // Compares lengths: one attempt is heard as "7601 15801", so anything longer would mean a
    // second one within 9 seconds.
    EXPECT_LE(takeHeard().size(), login.size()) << "a slow network gets more time";
}

TEST_F(RoomSessionTest, ANetworkThatIsBackInHisTurnLeavesHimTimeToMove) {
    // However the network was lost, the player must be in again 16 seconds after the loss, which
    // leaves him 4 of his 20. The silent case ends after 9 seconds because an unanswered login is
    // repeated at 10.
    constexpr auto kTurn = 20s;
    const struct {
        const char* how;
        std::chrono::seconds away;
        std::function<void()> lose, find;
    } kNetworks[] = {
        {"no way leads there", 14s, [] { GetServerSettings().roomHosts.fill(""); },
         [] { GetServerSettings().roomHosts.fill("127.0.0.1"); }},
        {"the server says nothing", 9s, [this] { isSilent = true; }, [this] { isSilent = false; }},
    };
    for (const auto& network : kNetworks) {
        SCOPED_TRACE(network.how);
        enterRoom();
        network.lose();
        session().DoSimulatorDisconnect();
        steps();
        pass(network.away);
        network.find();
        takeTold();
        pass(kTurn - network.away - 4s);
        EXPECT_TRUE(takeTold().ends_with("entered reconnect2 "));
        takeHeard();
    }
}

// A network without a way to the server is treated differently from a server that refuses: the
// attempts are not limited to three, and the session goes on for about 90 seconds. After 80 it
// still gets back in, after 91 it has given up.
TEST_F(RoomSessionTest, TheSeatWaitsForANetworkThatIsAway) {
    enterRoom();
    GetServerSettings().roomHosts.fill("");  // no way leads there
    session().DoSimulatorDisconnect();
    pass(80s);
    EXPECT_EQ(takeTold(), "reconnect0 reconnecting ");
    GetServerSettings().roomHosts.fill("127.0.0.1");
    pass(5s);
    EXPECT_EQ(takeTold(), "connected entered reconnect2 ");

    GetServerSettings().roomHosts.fill("");
    session().DoSimulatorDisconnect();
    pass(91s);
    EXPECT_EQ(takeTold(), "reconnect0 reconnecting reconnect1 left-1 in vain failed-11 ");
}

TEST_F(RoomSessionTest, WhoAsksForTheWayBackKeepsHisSeat) {
    enterRoom();
    session().ReConnectMainsvr();  // he sees nothing happen, though the link seems to stand
    steps();
    EXPECT_EQ(takeTold(), "reconnect0 reconnecting connected entered reconnect2 ");

    GetServerSettings().roomHosts.fill("");  // no way leads there
    session().ReConnectMainsvr();
    // Asking again while a way back is under way neither opens a second one nor gives up the
    // first: after five times 15 seconds reconnect0 has been told once.
    for (int i = 0; i < 5; ++i) {
        pass(15s);
        session().ReConnectMainsvr();
    }
    EXPECT_EQ(takeTold(), "reconnect0 reconnecting ");
    GetServerSettings().roomHosts.fill("127.0.0.1");
    pass(5s);
    EXPECT_EQ(takeTold(), "connected entered reconnect2 ");
}

TEST_F(RoomSessionTest, AMoveThatCannotLeaveBringsThePositionBack) {
    enterRoom();
    answers[15801] = loginReply(kPlayer, 3);
    answers[15806] = bytes("00000000 0002 0000");
    const Bytes move(1024);
    // Nothing is read on the other side in this loop, as steps() is not called, so the buffers
    // fill until a move can't be sent. The session then drops the link and fetches the position
    // anew, instead of going on with a gap. The limit of 100000 only keeps the loop from running
    // forever.
    for (int i = 0; i < 100000 && told.empty(); ++i) session().table().SendGameMessage(move);
    EXPECT_EQ(takeTold(), "reconnect0 reconnecting ");
    steps(300);
    EXPECT_EQ(takeTold(), "connected in game seat0 users0 reconnect3 ");
}

TEST_F(RoomSessionTest, WaitsForASlowConnection) {
    enterRoom();
    session().DoSimulatorDisconnect();
    // The timers run for 8 seconds before the network is looked at. The connection under way must
    // outlast them, so "connected" comes only once.
    clock += 8s;
    timers.advance(8s);  // in which nothing comes from the network
    steps();
    EXPECT_EQ(takeTold(), "reconnect0 reconnecting connected entered reconnect2 ");
}

TEST_F(RoomSessionTest, WhoseLinkIsCutAtTheDoorIsInAtOnce) {
    constexpr std::int16_t kRoute = 7601, kLogin = 15801;
    const auto take = server.onMessage;
    for (const std::int16_t last : {kRoute, kLogin}) {
        SCOPED_TRACE(last);
        bool isCut = false;
        server.onMessage = [&](const auto& request) {
            // The flag is touched only for the chosen message, as the comparison comes first. So
            // the first such message cuts the link, and its repetition on the new connection is
            // answered.
            if (request.message.head.shMsgID != last || std::exchange(isCut, true)) return take(request);
            server.hangUp(request.client);
        };
        session().StartConnectToMainServer();
        steps();
        EXPECT_EQ(takeTold(), "connected connected entered reconnect2 ");
        session().CancelEnterRoom(false);
    }
}

TEST_F(RoomSessionTest, AServerThatHangsUpOnEveryLoginIsNotAskedForever) {
    const auto take = server.onMessage;
    // With letsIn the login is answered before the link is cut. That is no refusal, so the series
    // ends in failed-11, whereas a server that hangs up without an answer gives refused-8. Brief
    // stays must not start the series afresh each time, or the last case would never end.
    const struct {
        const char* when;
        bool isIn, letsIn;
        const char* end;
    } kCases[] = {{"on the way back", true, false, "in vain refused-8 reconnect1 left-1 "},
                  {"at the door", false, false, "in vain refused-8 reconnect1 "},
                  {"behind it", false, true, "reconnect1 left-1 in vain failed-11 "}};
    for (const auto& c : kCases) {
        SCOPED_TRACE(c.when);
        server.onMessage = take;
        if (c.isIn) enterRoom();
        int logins = 0;
        server.onMessage = [&](const auto& request) {
            if (request.message.head.shMsgID != 15801) return take(request);
            ++logins;
            if (c.letsIn) take(request);
            server.hangUp(request.client);
        };
        c.isIn ? server.hangUpAll() : session().StartConnectToMainServer();
        pass(120s);
        EXPECT_NE(told.find(c.end), told.npos) << told;
        // Room for an attempt every 5 seconds over 90 seconds, which is 18, and 10 quicker ones.
        EXPECT_LE(logins, 90 / 5 + 10);
        takeTold(), takeHeard();
    }
}

TEST_F(RoomSessionTest, WhatARoomHasDoneIsNoFaultOfTheNext) {
    for (int room = 0; room < 2; ++room) {
        enterRoom();
        // Fifteen losses are borne in each room. If the count went on after LeaveRoom(), the
        // second room would start with those of the first.
        for (int loss = 0; loss < 15; ++loss) {
            server.hangUpAll();
            pass(2s);
        }
        EXPECT_TRUE(session().IsBaseProtocolValid());
        EXPECT_EQ(takeTold().find("failed"), std::string::npos);
        session().LeaveRoom();
        steps();
        takeTold(), takeHeard();
    }
}

TEST_F(RoomSessionTest, ComesBackWhenItIsToldToUnlessThePlayerHasLoggedOut) {
    session().StartConnectToMainServer();
    session().Release();
    pass(60s);
    EXPECT_EQ(takeTold(), "");
    // The player was never in, so this goes on as a first entry, without reconnect0. After the
    // next Release() he has a room to come back to, and the second of the two calls does nothing.
    session().StartReConnecting();
    steps();
    EXPECT_EQ(takeTold(), "connected entered reconnect2 ");

    session().Release();
    session().StartReConnecting();
    session().StartReConnecting();
    steps();
    EXPECT_EQ(takeTold(), "reconnect0 reconnecting connected entered reconnect2 ");

    hall().Exit();
    session().StartReConnecting();
    pass(60s);
    EXPECT_EQ(takeTold(), "");
}

TEST_F(RoomSessionTest, GoesFromOneRoomToTheNext) {
    enterRoom();
    isSilent = true;
    // The logout gets no answer, yet the next entry starts at once. The wait for that answer must
    // not reach into the new room, hence the 60 seconds.
    session().LeaveRoom();
    session().StartConnectToMainServer();
    isSilent = false;
    steps();
    pass(60s);
    EXPECT_EQ(takeTold(), "left-1 connected entered reconnect2 ");
}

TEST_F(RoomSessionTest, WhoIsNotLetInYetGivesUpNoGameThere) {
    isSilent = true;
    session().StartConnectToMainServer();
    steps();
    session().LeaveRoom();
    pass(60s);
    // The login has no answer yet, so no logout is sent, and the game still hears that the room is
    // left.
    EXPECT_EQ(takeHeard(), "7601 15801");
    EXPECT_EQ(takeTold(), "connected left-1 ");
}

TEST_F(RoomSessionTest, NothingFollowsOnceTheRoomIsLeft) {
    const std::function<void()> leave[] = {
        [&] { session().LeaveRoom(); },
        [&] { session().CancelEnterRoom(true); },
        [&] {
            session().DoSimulatorDisconnect();  // leaves on the way back
            session().LeaveRoom();
        },
        [&] {
            isSilent = true;
            session().LeaveRoom();
            server.hangUpAll();
        },
    };
    for (const auto& act : leave) {
        isSilent = false;
        enterRoom();
        hall().SetUploadLog(true);
        act();
        pass(2s);
        // takeTold() stands first so that it empties the string in every case. On the last way the
        // server is silent and hangs up, and the end of the string is left open there.
        EXPECT_TRUE(takeTold().ends_with("left-1 ") || isSilent);
        pings.clear();
        takeHeard();
        // Long enough for a forgotten hello, repeated login or way back to show itself in one of
        // the three checks.
        pass(60s);
        EXPECT_EQ(takeTold(), "");
        EXPECT_EQ(takeHeard(), "");
        EXPECT_TRUE(pings.empty());
    }
}

}  // namespace
}  // namespace SorvGame
