/*
 * Runs a hall against a community server and a room server of its own, and checks what the game is
 * told when a player looks for a room, is refused, loses a link or hides the app. The hall's
 * events become words in told, the commands that reach the room server become numbers in heard,
 * and tests compare them as text. Nothing moves by itself: step lets the hall and the room server
 * work, and pass moves the time on as well. A test usually logs in or enters a room, then swaps a
 * server's handler or answer to bring about the case it is after.
 */
#include "hall/entry/LinkKeeper.h"
#include "hall/entry/RoomEntry.h"
#include "hall/entry/StartHall.h"
#include "hall/game/GameProxyImp.h"
#include "hall/log/Log.h"
#include "hall/room/RoomTest.h"
#include "localserver/testing/LocalHall.h"
#include "messages/community/AppQuickGameSvr.h"
#include "messages/community/AppStatusSvr.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using messages::testing::bytes;
using messages::testing::packed;

constexpr std::uint32_t kScene = 11087;  // server 7, room 1

// The fixture is itself the sink of the hall's events. It keeps the hall in local, where a test
// can end it and start another with startHall.
class EntryTest : public testing::Test, protected ITamboHallEventToGame {
protected:
    EntryTest() {
        local.tamboHall.reset();  // the one without a game
        startHall();
        GetServerSettings().roomHosts.fill("127.0.0.1");
        GetServerSettings().roomPort = room.port();

        auto& community = server.community.frames;
        // The server's own handler is kept in take and still does the work. The wrapper just notes
        // who is speaking, so that tests can send him something unasked, and collects the bodies
        // of the unlock messages, 2053.
        community.onMessage = [this,
                               take = community.onMessage](const localserver::FrameServer::Request& request) {
            client = request.client;
            if (request.message.head.shMsgID == 2053)
                unlocks.emplace_back(request.message.body.begin(), request.message.body.end());
            take(request);
        };
        room.onMessage = [this](const localserver::FrameServer::Request& request) {
            heard += std::to_string(request.message.head.shMsgID) + " ";
            // A command without an entry in answers is heard but gets no reply.
            const auto answer = answers.find(request.message.head.shMsgID);
            if (answer != answers.end()) room.reply(request, answer->second);
        };
        // By default the room lets him in with no game running, lets him leave, and gives him a
        // seat with result 0. Tests replace single entries.
        answers[15801] = loginReply(0, 1);
        answers[15802] = Bytes(8);
        answers[15803] = bytes("00000000 0000 0001 0002 0001 0004 0001 0000 0000");
    }
    // The hall ends first, while the members that it may still call or reach are whole. The server
    // settings are shared beyond this fixture, so they are put back for the next test.
    ~EntryTest() override {
        local.tamboHall.reset();
        GetServerSettings() = {};
    }

    // A new hall knows nothing of the one before it, so key path, account and sink have to be
    // given again. Storing the new subscription lets go of the old one.
    void startHall() {
        local.tamboHall = StartTamboHall(87, SERVER_ANDROID, local.timers);
        hall().SetPublicKeyPath(local.publicKey());
        hall().SetZankSelfInfo(&local.account);
        hallEvents = hall().AddHallEvent(this);
    }

    CTamboHallImp& hall() const { return local.hall(); }
    CRoomEntry& entry() const { return hall().part<CRoomEntry>(); }
    CLinkKeeper& keeper() const { return hall().part<CLinkKeeper>(); }
    CMainSvrProtocolManagerImp& roomSession() const { return hall().part<CMainSvrProtocolManagerImp>(); }
    ITamboGameSite& site() const { return hall().part<CGameProxyImp>().GetGameSite(); }
    bool hasCommunity() const { return local.community().IsBaseProtocolValid(); }

    // The room's reply to a login for player 300. A status of 3 means that his game there is still
    // going on, which the game then hears as entered1 instead of entered0. Result 10516 alone
    // carries a lock, on server 7 and room 13, for the hall to undo.
    static Bytes loginReply(std::uint32_t result, std::int16_t status) {
        auto reply = std::make_unique<BexoGameSvr::CResponseLoginBXGPara>();
        reply->dwResultID = result;
        reply->iPlayerID = 300;
        auto& detail = addUnit(*reply, BexoGameSvr::ETLV_PLAYER_DETAIL).stPlayerDetailInfo;
        detail.iPlayerID = 300;
        detail.nPlayerStatus = status;
        if (result == 10516) {
            auto& lock = addUnit(*reply, BexoGameSvr::ETLV_LOCK_INFO).stLockInfo;
            lock.nLockType = 2;
            lock.nLockedSvrID = 7;
            lock.nLockedRoomID = 13;
        }
        return packed(*reply);
    }

    void step() {
        // A test may have ended the hall from within an event, so there may be none left to move.
        if (local.tamboHall) local.step();
        room.Update(0ms);
    }
    template <class Done>
    bool stepUntil(Done done) {
        return hall::waitFor(done, [this] { step(); });
    }
    // Fifty rounds let an exchange of several messages run to its end. They also give an unwanted
    // event the chance to show up.
    void steps() {
        for (int i = 0; i < 50; ++i) step();
    }
    // Time moves in single seconds, with traffic in between: after one big jump, deadlines would
    // run out before the replies had a chance to arrive. There are two things to move, the clock
    // that code reads and the timers that fire.
    void pass(std::chrono::seconds time) {
        for (; time > 0s; --time) {
            clock += 1s;
            local.timers.advance(1s);
            steps();
        }
    }
    // What the game has heard since the last call.
    std::string takeTold() { return std::exchange(told, {}); }
    // Waits for enough text, then goes on for fifty rounds before comparing, so one event too many
    // fails as well as a wrong one. If the text stays too short, told is left as it is and the
    // caller can print it.
    bool hears(const std::string& expected) {
        const bool came = stepUntil([&] { return told.size() >= expected.size(); });
        steps();
        return came && takeTold() == expected;
    }

    void logIn() {
        // Without this, message 361 of an earlier login would end the wait at once.
        server.community.heard.clear();
        local.logIn("lurvi-ming");
        // A failed ASSERT leaves this helper but not the test that called it.
        ASSERT_TRUE(stepUntil([&] { return server.community.hasHeard(361); }));
        // What the login itself told is dropped, so that tests begin with an empty text.
        takeTold();
    }
    // Whatever else is told in these seconds is lost, as takeTold empties the text each second.
    // Ten rounds a second instead of fifty keep a wait of 300 seconds short.
    int toLogin(int most) {  // the seconds until he is told to log in; 0: he isn't
        takeTold();
        for (int second = 1; second <= most; ++second) {
            clock += 1s;
            local.timers.advance(1s);
            for (int i = 0; i < 10; ++i) step();
            if (takeTold().find("refused at stage3") != std::string::npos) return second;
        }
        return 0;
    }
    // The community server says this unasked, so he must have sent it something before: client is
    // -1 until then.
    void tellGameStatus(bool isPlaying) {
        server.community.frames.send(
            client, {{.shMsgID = 14712},
                     packed(AppStatusSvr::CRspFetchPlayerGameStatus{.iPlayerGameStatus = isPlaying})});
        steps();
    }
    void enterRoom() {
        logIn();
        entry().EnterGame(kScene);
        ASSERT_TRUE(hears("found1 entered0 ")) << told;
        // The login at the room is forgotten here. A test that finds 15801 in heard knows that he
        // came in a second time.
        heard.clear();
    }

    // Writes one event down and, if a test has asked for it, ends the hall in the middle of
    // telling it. endsAt is cleared before the reset, so an event told while the hall goes down
    // can't start a second one.
    void tell(const std::string& what, int number) {
        told += what + std::to_string(number) + " ";
        if (what != endsAt) return;
        endsAt.clear();
        local.tamboHall.reset();
    }
    void OnResponseQuickGame(const AppQuickGameSvr::CRspRecommandRoom&, bool entering) override {
        tell("found", entering);
    }
    void OnEnterRoomSuccess(const BexoGameSvr::CResponseLoginBXGPara&, bool inGame) override {
        tell("entered", inGame);
    }
    void OnEnterRoomFailed(const BexoGameSvr::CResponseLoginBXGPara& reply,
                           const std::string& text) override {
        shown = text;
        tell("refused", reply.dwResultID);
    }
    void OnSitDownResult(const BexoGameSvr::CResponseSitDownBXGPara& reply,
                         const std::string& text) override {
        shown = text;
        tell("seat", reply.dwResultID);
    }
    void OnLeaveRoom(int result, int, const std::string&) override { tell("left", result); }
    void OnConnectFailed(eumCONNTYPE link) override { tell("unreachable", link); }
    void OnLoginStage(LOGIN_STAGE stage, bool ok) override {
        // Stages that went well are left out, or the expected texts would have to list them.
        if (!ok) tell("refused at stage", stage);
    }
    void OnStartReconnecting() override { tell("reconnecting", 0); }

    // The order matters: the hall is built on this server and the room asks it for login keys, so
    // it has to be made before both and go after them.
    localserver::LocalServer server;
    localserver::LocalHall local{server};
    GatewayStub room{[this](std::uint32_t uin) { return server.logins.keyOf(uin); }};
    std::map<std::int16_t, Bytes> answers;  // of the room server, by command
    clocks::TestClock clock;
    std::string heard;  // by the room server
    std::vector<Bytes> unlocks;
    int client = -1;  // of the community server
    std::string told;
    std::string shown;   // to the player, with the last answer
    std::string endsAt;  // this word ends the hall
    hall::Subscription hallEvents;
};

TEST_F(EntryTest, EntersARoomTakesASeatAndLeaves) {
    enterRoom();
    // The forwarder finds the room server by this host name, whose last digit is server 7 of
    // kScene.
    EXPECT_EQ(room.header.substr(0, 32), "kvd_l7_forward\r\nHost: gamesvrid7");
    // The game's message 189 makes the hall ask for a seat, which the room server hears as 15803.
    site().SendOtherMsg(189, Bytes(2));
    EXPECT_TRUE(hears("seat0 "));
    entry().LeaveRoom();
    EXPECT_TRUE(hears("left0 "));
    // 15801 is missing since enterRoom has cleared what came before.
    EXPECT_EQ(heard, "15803 15802 ");

    entry().EnterGame(0);  // the last one
    EXPECT_TRUE(hears("found1 entered0 "));
}

TEST_F(EntryTest, TheGameHearsOfARefusalOnceAndTheLockIsUndone) {
    logIn();
    // An unlock body holds 16 zero bytes, then uin 10001 (2711), game 87 (57), lock type 2, server
    // 7 and room 13 (0D), just as loginReply gave them. The plain refusal is repeated after the
    // lock to show that a lock is undone once and not remembered. An empty reply counts as -1.
    const struct {
        Bytes answer;
        std::string told;
        std::vector<Bytes> unlocks;
    } cases[] = {
        {loginReply(1102, 1), "found1 refused1102 ", {}},  // full
        {loginReply(10516, 1),
         "found1 refused10516 ",
         {bytes(std::string(32, '0') + "00002711 0057 0002 0007 000D")}},
        {loginReply(1102, 1), "found1 refused1102 ", {}},
        {bytes("00000000 0000 00000000 0001 00000000 00000000 00000000 0000012C 000003E8 7530"),
         "found1 refused-1 ",
         {}},
        {{}, "found1 refused-1 ", {}},
    };
    for (const auto& c : cases) {
        answers[15801] = c.answer;
        unlocks.clear();
        entry().EnterGame(kScene);
        EXPECT_TRUE(hears(c.told)) << told;
        EXPECT_EQ(unlocks, c.unlocks);
    }

    answers[15801] = loginReply(10516, 1);
    entry().EnterGame(kScene);
    EXPECT_TRUE(hears("found1 refused10516 "));
    answers[15801] = loginReply(1102, 1);
    // Straight into a room, without a search: hence no found.
    entry().EnterRoom({.shSvrID = 7, .shRoomID = 1, .unSceneID = kScene});
    EXPECT_TRUE(hears("refused1102 "));
    // This one belongs to the refusal with 10516. The later refusal has no lock and must not send
    // the old one again.
    EXPECT_EQ(unlocks.size(), 1u);

    // He is locked to a room already when he looks for one.
    using namespace AppQuickGameSvr;
    server.community.commands.on<CReqRecommandRoom>({.shMsgID = 6100, .service = 47}, [](const auto& search) {
        CRspRecommandRoom found;
        found.stSearchInfo = search.stSearchInfo;
        found.stSearchResultInfo.dwSceneID = kScene;
        found.bIsLocked = 1;
        found.nLockType = 1;
        found.nLockSvrID = 3;
        found.nLockRoomID = 4;
        return found;
    });
    unlocks.clear();
    // The room can't be reached, so no login reply can tell of a lock. The one undone below, type
    // 1 on server 3 and room 4, comes from the search.
    room.goDown();
    entry().EnterGame(kScene);
    pass(1s);
    EXPECT_EQ(takeTold(), "found1 unreachable1 refused-11 ");
    EXPECT_EQ(unlocks, std::vector<Bytes>{bytes(std::string(32, '0') + "00002711 0057 0001 0003 0004")});
}

TEST_F(EntryTest, ThePlayerReadsWhyHeIsRefused) {
    enterRoom();
    // Result 10, then a text of 4 bytes in GBK. The player must get it as UTF-8, whether it comes
    // with a seat or with a login.
    const std::string full = "0000000A 0004 B7BF C2FA ";
    answers[15803] = bytes(full + "0001 0002 0001 0004 0001 0000 0000");
    site().SendOtherMsg(189, Bytes(2));
    EXPECT_TRUE(hears("seat10 "));
    EXPECT_EQ(std::exchange(shown, {}), "房满");
    // Nothing follows the text here, and yet the refusal has to arrive with its own number, not as
    // the -1 of a reply that can't be read.
    answers[15801] = bytes(full);
    entry().EnterGame(kScene);
    EXPECT_TRUE(hears("found1 refused10 "));
    EXPECT_EQ(shown, "房满");
}

TEST_F(EntryTest, ASearchWithoutAReplyEndsAfterTenSeconds) {
    logIn();
    // The link stays up and just no answer comes, so the search's own limit has to end it: nothing
    // after 9 seconds, the refusal at 10.
    server.community.isSilent = true;
    entry().EnterGame(kScene);
    pass(9s);
    EXPECT_EQ(takeTold(), "");
    pass(1s);
    EXPECT_EQ(takeTold(), "refused-1 ");

    // It matches the scene he asked for, but the search is over. It must neither be told nor lead
    // him into the room, so told and heard are checked together.
    AppQuickGameSvr::CRspRecommandRoom late;
    late.stSearchInfo.stSearchTypeDefinedCondition.stSearchCondition.dwSceneID = kScene;
    late.stSearchResultInfo.dwSceneID = kScene;
    const Bytes reply = packed(late);
    server.community.frames.send(client, {{.shMsgID = 6100}, reply});
    pass(1s);
    EXPECT_EQ(takeTold() + heard, "");
}

TEST_F(EntryTest, ASearchWaitsForALinkThatIsAboutToComeBack) {
    logIn();
    server.community.frames.hangUpAll();
    steps();
    entry().EnterGame(kScene);
    pass(5s);
    // He hears of no refusal and no reconnecting, just of the room, a little later than usual.
    EXPECT_EQ(takeTold(), "found1 entered0 ");
}

// Nobody knew that the line was dead before he searched.
TEST_F(EntryTest, ASearchThatIsLostWithItsLineGoesOutAgain) {
    constexpr std::int16_t kSearch = 6100;
    auto& community = server.community;
    logIn();
    // A copy of the handler, since the next one passes on to it whatever is no search and is
    // replaced by it further down.
    const auto take = community.frames.onMessage;
    int searches = 0;
    community.frames.onMessage = [&](const auto& request) {
        if (request.message.head.shMsgID != kSearch) return take(request);
        ++searches;
        community.frames.hangUp(request.client);
    };
    entry().EnterGame(kScene);
    pass(9s);
    EXPECT_EQ(takeTold(), "");
    pass(3s);
    EXPECT_THAT(takeTold(), testing::StartsWith("refused-1 "))
        << "a server that always hangs up isn't asked for ever";
    // The first search and two repeats, then he is refused.
    EXPECT_EQ(searches, 3);

    community.frames.onMessage = take;
    // Now the server takes the search and says nothing. When the line is cut after 4 seconds, the
    // hall has to ask again over the new one. The events of reconnecting may come first, so just
    // the end of the text is compared.
    community.isSilent = true;
    entry().EnterGame(kScene);
    pass(4s);
    community.isSilent = false;
    community.frames.hangUpAll();
    pass(3s);
    EXPECT_THAT(takeTold(), testing::EndsWith("found1 entered0 "));
}

TEST_F(EntryTest, ASearchLeavesALinkAloneThatIsOnlyFull) {
    logIn();
    const int before = client;
    CEncodeHelper large;
    large.EncodeBuffer(Bytes(30000));
    // Fills the link until it takes no more, so that the search below can't be sent at first. A
    // send that fails for this reason must not be taken for a dead link.
    const auto takesMore = [&] { return local.community().common().send({.shMsgID = 1}, large); };
    while (takesMore()) continue;
    entry().EnterGame(kScene);
    EXPECT_TRUE(stepUntil(takesMore));
    pass(4s);
    EXPECT_TRUE(hears("found1 entered0 ")) << told;
    // A new link would have come with another client number.
    EXPECT_EQ(client, before);
}

TEST_F(EntryTest, AShortStayInTheBackgroundChangesNothingAndALongOneIsMadeUpFor) {
    enterRoom();
    answers[15801] = loginReply(0, 3);  // the game there goes on
    keeper().EnterInterrupt();
    // Five seconds are less than the ten after which the links are closed. The ten seconds after
    // his return then show that the closing timer was stopped.
    pass(5s);
    keeper().LeaveInterrupt();
    pass(10s);
    EXPECT_TRUE(hasCommunity() && roomSession().IsBaseProtocolValid());
    EXPECT_EQ(takeTold(), "");

    keeper().EnterInterrupt();
    pass(15s);
    // Fifteen seconds are past the limit: both links are gone, and the game isn't told until he
    // returns.
    EXPECT_FALSE(hasCommunity() || roomSession().IsBaseProtocolValid());
    EXPECT_EQ(takeTold(), "");
    heard.clear();
    keeper().LeaveInterrupt();
    EXPECT_TRUE(hears("reconnecting0 entered1 "));
    EXPECT_TRUE(hasCommunity() && roomSession().IsBaseProtocolValid());
    EXPECT_EQ(heard, "7601 15801 15806 ");  // and the position

    keeper().EnterInterrupt();
    // Just the clock moves, so the closing timer never fired and the links look fine. The hall
    // must see from the clock that 60 seconds are more than 10.
    clock += 60s;  // the phone stopped the app, and its timers
    keeper().LeaveInterrupt();
    EXPECT_TRUE(hears("reconnecting0 entered1 "));
}

TEST_F(EntryTest, DataThatIsHeldBackInTheBackgroundComesAfterwards) {
    enterRoom();
    keeper().EnterInterrupt(CLinkKeeper::Links::HoldData);
    site().SendOtherMsg(189, Bytes(2));
    // The room server has the request and answers it in the same step, so the reply is under way
    // while the hall holds it back.
    EXPECT_TRUE(stepUntil([&] { return heard == "15803 "; }));
    steps();
    EXPECT_EQ(takeTold(), "");
    keeper().LeaveInterrupt();
    EXPECT_TRUE(hears("seat0 "));

    keeper().EnterInterrupt(CLinkKeeper::Links::HoldData);
    server.community.frames.hangUpAll();
    steps();
    // The link was lost meanwhile, but false says not to reconnect for that. No time passes
    // either, so the watch timer can't do it instead.
    keeper().LeaveInterrupt(false);
    steps();
    EXPECT_EQ(takeTold(), "") << "he only wanted the data";
}

TEST_F(EntryTest, WhoPlaysOnAnotherDeviceDoesNotComeBackHere) {
    enterRoom();
    keeper().LogoutByMultiDevice();
    // What the logout itself tells doesn't matter here. The silence of the next 20 seconds does.
    takeTold();
    pass(20s);
    EXPECT_EQ(takeTold(), "");
    EXPECT_FALSE(roomSession().IsBaseProtocolValid());
}

TEST_F(EntryTest, OpensATableOfHisOwn) {
    logIn();
    EXPECT_TRUE(entry().EnterPrivateGame(kScene));
    // No found: his own table needs no search.
    EXPECT_TRUE(hears("entered0 ")) << told;
}

TEST_F(EntryTest, WhoAskedForNoSceneDecidesWhatARefusalMeans) {
    using namespace AppQuickGameSvr;
    logIn();
    server.community.commands.on<CReqRecommandRoom>({.shMsgID = 6100, .service = 47}, [](const auto& search) {
        CRspRecommandRoom none;
        none.stSearchInfo = search.stSearchInfo;
        none.stSearchResultInfo.iResultID = 5;
        return none;
    });
    entry().StartRequestQuickGame(QuickGame::Node, CRoomEntry::kAnyScene, 5);
    // Nothing but the failed search is told, for the caller may want to try something else. The
    // refusal comes when he goes on to QuickEnterGame.
    EXPECT_TRUE(hears("found0 "));
    entry().QuickEnterGame(5);
    EXPECT_TRUE(hears("refused5 "));
}

TEST_F(EntryTest, AQuestionOfTheCallersOwnIsAskedAsItIs) {
    using namespace AppQuickGameSvr;
    constexpr std::int32_t kAnyRoom = 2;
    logIn();
    // The hall's usual question, changed in its buffer, search type and limit, so that a question
    // made anew on the way would differ from it.
    CReqRecommandRoom question = quickGameRequest(hall(), QuickGame::Scene, kScene), asked;
    question.set_szTransplatomBuffer("mine");
    question.stSearchInfo.iSearchType = kAnyRoom;
    question.stSearchInfo.chMaxOnlinePercent = 60;
    const auto answer = [&](const CReqRecommandRoom& search) {
        asked = search;
        CRspRecommandRoom found;
        found.stSearchInfo = search.stSearchInfo;
        found.stSearchResultInfo.dwSceneID = kScene;
        return found;
    };
    server.community.commands.on<CReqRecommandRoom>({.shMsgID = 6100, .service = 47}, answer);
    EXPECT_TRUE(entry().RequestQuickGameInfo(question));
    EXPECT_TRUE(hears("found1 entered0 "));
    // Compared in packed form, so whatever goes over the wire counts.
    EXPECT_EQ(packed(asked), packed(question));
}

TEST_F(EntryTest, ALostCommunityLinkComesBackWithoutALogin) {
    logIn();
    server.community.frames.hangUpAll();
    steps();
    EXPECT_FALSE(hasCommunity());
    pass(10s);
    EXPECT_TRUE(hasCommunity());
    EXPECT_EQ(takeTold(), "reconnecting0 ");

    // After the exit the same wait, now twice as long, must bring no link and no event.
    hall().Exit();
    pass(20s);
    EXPECT_FALSE(hasCommunity());
    EXPECT_EQ(takeTold(), "");
}

TEST_F(EntryTest, ACommunityLinkThatHasStoodIsSoonReplacedAndAServerThatHangsUpAgainHasRest) {
    logIn();
    const auto secondsToNext = [this] {
        server.community.frames.hangUpAll();
        steps();
        int seconds = 0;
        while (!hasCommunity() && seconds < 20) pass(1s), ++seconds;
        return seconds;
    };
    // Nine seconds are more than the eight a link has to stand to count as good, so the first loss
    // is mended after about one second. The next loss hits a link that is still new and has to
    // wait for the watch, eight seconds after its last round.
    pass(9s);
    EXPECT_LE(secondsToNext(), 2);
    EXPECT_GE(secondsToNext(), 7);
}

TEST_F(EntryTest, ARoomThatHangsUpAgainAndAgainLeavesTheCommunityLinkAlone) {
    enterRoom();
    answers[15812] = Bytes(4);  // hellos
    pass(9s);
    server.community.heard.clear();
    // One loss a second for 15 seconds. The community link is renewed at the first one and then
    // again once it has stood for eight seconds, so twice at most.
    for (int loss = 0; loss < 15; ++loss) {
        room.hangUpAll();
        pass(1s);
    }
    const auto links = std::ranges::count(server.community.heard, server.community.kEndOfGreeting);
    EXPECT_GE(links, 1) << "what has cut the one may have cut the other";
    EXPECT_LE(links, 2);
    pass(1s);
    EXPECT_TRUE(roomSession().IsBaseProtocolValid());
}

// As a balancer does while the server behind it is restarted, or servers that know a login no more.
TEST_F(EntryTest, WhoIsHungUpOnLogsInAnewOnlyWhereThatLeadsOn) {
    auto& community = server.community.frames;
    int links = 0;
    const auto hangUp = [&](const auto& request) {
        // It hangs up on the first message, so one message stands for one link.
        ++links;
        community.hangUp(request.client);
    };
    enterRoom();
    answers[15812] = Bytes(4);  // hellos
    const auto take = std::exchange(community.onMessage, hangUp);
    community.hangUpAll();
    EXPECT_EQ(toLogin(300), 0) << "he is in his room";
    // With a steady pause of 8 seconds there would be some 37 links in 300 seconds. Pauses that
    // grow up to 32 seconds leave far fewer.
    EXPECT_LE(links, 15) << "each time it gets more rest";
    EXPECT_GE(links, 8);
    community.onMessage = take;
    // The longest pause is 32 seconds, so after 35 the next try has surely been made.
    pass(35s);
    EXPECT_TRUE(hasCommunity());

    const auto takeInRoom =
        std::exchange(room.onMessage, [this](const auto& request) { room.hangUp(request.client); });
    room.hangUpAll();
    EXPECT_EQ(toLogin(60), 0) << "the hall still knows him";
    community.onMessage = hangUp;
    // Now room and community both hang up on him. That is worth a new login after the fourth
    // refusal, much sooner than when the community server does it alone.
    community.hangUpAll();
    const int untilBothHaveForgotten = toLogin(60);
    EXPECT_GE(untilBothHaveForgotten, 16);
    EXPECT_LE(untilBothHaveForgotten, 40);
    room.onMessage = takeInRoom;
    community.onMessage = take;

    for (const bool hasGame : {true, false}) {
        pass(35s);
        EXPECT_TRUE(hasCommunity());
        entry().LeaveRoom();
        tellGameStatus(hasGame);
        community.onMessage = hangUp;
        community.hangUpAll();
        for (int second = 0; second < 60; second += 5) {
            // Looking for a room asks for the link too. These tries must not use up the refusals
            // that he is allowed.
            entry().EnterGame(kScene);
            EXPECT_EQ(toLogin(5), 0) << "it may yet come back, however often he looks for a room";
        }
        // Without a game he is sent to the login within these 300 seconds. With one it takes about
        // ten minutes, so it falls into the 300 after them.
        EXPECT_EQ(toLogin(300) == 0, hasGame);
        if (hasGame) {
            EXPECT_NE(toLogin(300), 0) << "no game lasts that long without him";
        }
        community.onMessage = take;
    }
}

// The app has died in it, say. He wants to go back there, and nobody can be reached.
TEST_F(EntryTest, AGameThatIsKnownWaitsForItsRoomUnlessBothHaveForgottenHim) {
    localserver::FrameServer& community = server.community.frames;
    const auto hangUp = [](localserver::FrameServer& from) {
        from.onMessage = [&from](const auto& request) { from.hangUp(request.client); };
        from.hangUpAll();
    };
    // This is the status in the room's login reply. The community server tells of a game with 1,
    // as tellGameStatus does.
    constexpr std::int16_t kPlaying = 3;
    int guest = 0;
    logIn();
    const auto take = community.onMessage, takeInRoom = room.onMessage;
    tellGameStatus(true);
    room.goDown();
    entry().EnterGame(kScene);
    pass(30s);
    EXPECT_THAT(takeTold(), testing::HasSubstr("refused-11 "));
    hangUp(community);
    // The room is down but doesn't refuse him, and a game is known. So the long limit holds and
    // 300 seconds aren't enough to reach it.
    EXPECT_EQ(toLogin(300), 0);

    community.onMessage = take;
    pass(35s);
    EXPECT_TRUE(hasCommunity());
    room.comeBack();
    hangUp(room);
    entry().EnterGame(kScene);
    steps();
    hangUp(community);
    // Now the room hangs up as well, which brings the short limit. More than 15 also rules out 0,
    // which would mean that he was never told.
    EXPECT_THAT(toLogin(80), testing::Gt(15));

    // Ways in which a stay in a room can end. The first three must also end the game that was
    // known, while in the last the community server says afterwards that it goes on.
    const struct {
        const char* name;
        std::int16_t status;  // as he comes in
        std::function<void()> end;
        bool hasGame = false;
    } ends[] = {
        {"he gives it up", kPlaying, [&] { entry().LeaveRoom(); }},
        {"it was over by then, and his line is dead", 1, [&] { room.goDown(), steps(), entry().LeaveRoom(); }},
        {"he is put out", kPlaying, [&] { room.send(guest, {{.shMsgID = 15802}, Bytes(8)}); }},
        {"it runs on, though the room hangs up on his farewell", kPlaying,
         [&] {
             room.onMessage = [this](const auto& request) { room.hangUp(request.client); };
             entry().LeaveRoom();
             steps();
             tellGameStatus(true);
         },
         true},
    };
    for (const auto& [name, status, end, hasGame] : ends) {
        SCOPED_TRACE(name);
        community.onMessage = take;
        room.comeBack();
        // Notes who comes in, so that a case can put him out, and serves him as before.
        room.onMessage = [&](const auto& request) { guest = request.client, takeInRoom(request); };
        pass(35s);
        tellGameStatus(true);
        answers[15801] = loginReply(0, status);
        entry().EnterGame(kScene);
        pass(1s);
        EXPECT_THAT(takeTold(), testing::HasSubstr("entered"));
        end();
        pass(1s);
        hangUp(community);
        const int seconds = toLogin(130);
        // Without a game the middle limit holds: later than the half minute after which both have
        // forgotten him, yet within 130 seconds. A game that goes on keeps him waiting beyond
        // that.
        EXPECT_TRUE(hasGame ? seconds == 0 : seconds > 60) << seconds;
    }
}

TEST_F(EntryTest, LinksFollowTheNetwork) {
    constexpr int kNone = 0, kWifi = 1, k3G = 3, kOther = 4;
    // 3 and 4 are both mobile networks, so a change between them leaves the links alone, as does
    // wifi to wifi. The loss of the network counts as a change too.
    const struct {
        int last, current;
        bool reconnects;
    } cases[] = {
        {k3G, kWifi, true},   {kWifi, kOther, true}, {kNone, kWifi, true}, {kNone, k3G, true},
        {k3G, kOther, false}, {kWifi, kWifi, false}, {kWifi, kNone, true},
    };
    keeper().networkChanged(kNone, kWifi);  // nobody is logged in
    EXPECT_EQ(takeTold(), "");
    enterRoom();
    for (const auto& c : cases) {
        keeper().networkChanged(c.last, c.current);
        pass(1s);
        EXPECT_EQ(takeTold(), c.reconnects ? "reconnecting0 entered0 " : "") << c.last << " " << c.current;
        EXPECT_TRUE(hasCommunity() && roomSession().IsBaseProtocolValid());
    }
}

TEST_F(EntryTest, ThePlayersLogTellsWhyHeLostHisRoom) {
    enterRoom();
    std::string log;
    hall::setLogSink([&](const hall::LogEntry& entry) { log.append(entry.text).append("\n"); });
    // A single byte can't be unpacked as a login reply, so the way back ends with -1.
    answers[15801] = {0x00};  // no login reply ends there
    room.hangUpAll();
    pass(1s);
    // The sink holds a reference to log and would outlive it otherwise.
    hall::setLogSink(nullptr);
    EXPECT_EQ(takeTold(), "refused-1 ");
    std::size_t at = 0;
    for (const char* line : {"OnConnectMainSvrDisconnect", "OnStartReconnect", "Connect MainSvr Succ!",
                             "Unpack CResponseLoginBXGPara failed!", "CallEnterRoomFailedEvent result: -1"}) {
        // The search goes on from the line found before, so the lines must also come in this
        // order.
        at = log.find(line, at);
        ASSERT_NE(at, log.npos) << line << " is missing in\n" << log;
    }
}

TEST_F(EntryTest, TheGameMayEndTheHallWhileItIsToldSomething) {
    const struct {
        std::string word;
        std::function<void()> cause;
    } cases[] = {
        {"found", [&] { entry().EnterGame(kScene); }},
        {"entered", [&] { entry().EnterGame(kScene); }},
        {"refused", [this] { (answers[15801].clear(), entry().EnterGame(kScene)); }},
        {"reconnecting", [&] { keeper().networkChanged(4, 1); }},
        {"unreachable", [this] { (room.goDown(), entry().EnterGame(kScene)); }},
    };
    // The case with the unreachable room has to stay last, as nothing brings the room back. Each
    // round ends its hall from within an event and starts the next round with a new one.
    for (const auto& c : cases) {
        logIn();
        endsAt = c.word;
        c.cause();
        EXPECT_TRUE(stepUntil([&] { return endsAt.empty(); })) << c.word;
        takeTold();
        // Timers and replies that the old hall left behind have 20 seconds to go off, and must
        // tell nothing.
        pass(20s);
        EXPECT_EQ(takeTold(), "");
        startHall();
    }
}

}  // namespace
}  // namespace SorvGame
