/*
 * Follows questions from the models to a test server and back. The first half writes down what the
 * server receives, the second what becomes of a question: an answer, silence, a lost line, or no
 * line to begin with. `Asker` and `Carefree` are small models made for this, one with a handler
 * for a missing answer and one without. A question travels only while frames are stepped, so the
 * tests wait with `stepUntil` or `seconds` before they look.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "game/bridge/community/CommunityCommands.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/models/MatchModel.h"
#include "game/models/TimeModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Questions.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/text/StringParser.h"
#include "messages/community/Murnel.h"
#include "messages/community/Pellor.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"

namespace game {
namespace {

using namespace std::chrono_literals;

// What the models ask beyond the first requests of a login, as the server gets it.
struct QuestionsTest : OnlineTest {
    // Registers a listener for one command of one service. `say` picks the fields worth checking,
    // and each record adds its words and a space to `heard`, so that string also shows the order
    // of arrival.
    template <class Record, class Say>
    void on(std::int16_t command, std::uint8_t service, Say say) {
        server.community.commands.on<Record>({.shMsgID = command, .service = service},
                                             [this, say](const Record& asked) {
                                                 std::ostringstream words;
                                                 say(words, asked);
                                                 heard += words.str() + " ";
                                             });
    }
    std::string heard;
};

TEST_F(QuestionsTest, ReachTheServer) {
    // The field holds a single byte: of 10001 only 10001 - 39 * 256 = 17 is left, which is the 17
    // expected below.
    on<MatchSvr::CReqMatchInfoPara>(23001, 147, [](auto& out, auto& it) { out << "match " << int(it.bUin); });
    on<AppStatusSvr::CReqVelmoEvent>(14724, 147, [](auto& out, auto& it) {
        out << "seen " << it.dwUin << "," << it.iMsgType << "," << it.iRemindedType << "," << it.iNeedRsp;
    });
    on<AppStatusSvr::CReqQueryPlayerBaseInfo>(
        14721, 160, [](auto& out, auto& it) { out << "players " << it.iCount << "," << it.UinList[0]; });
    on<Pellor::CReqBatchQueryPlayerStatus>(
        19609, 160, [](auto& out, auto& it) { out << "status " << it.dwSrcUin << "," << it.iUinNum; });
    on<QuerySingleMirrorMsgPara::CReqSetSingleMirrorInfo>(9915, 160, [](auto& out, auto& it) {
        out << "set " << it.dwUin << "," << it.iElementFieldID << "," << it.iElementFieldValue;
    });
    on<QuerySingleMirrorMsgPara::CReqSingleMirrorInfo>(
        9914, 160, [](auto& out, auto& it) { out << "get " << it.Uin[0] << "," << it.ElementFieldID[0]; });
    logIn("lurvi-ming");
    // Nothing can be asked of the community server before its link is in use, which takes some
    // steps after the login.
    ASSERT_TRUE(stepUntil([&] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));

    MatchModel::GetInstance().QueryMatchInfo();
    // The reminder is answered to the server without further ado: "seen" repeats its type 2.
    AppStatusSvr::CNotifyVelmoEvent event{.iRemindedType = 2};
    TimeModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_VELMO_EVENT, event});
    // One more than fits into a request. The list goes out as 60 players from 500 on and then one,
    // 560; the empty list after it sends nothing.
    std::vector<std::uint32_t> uins(61);
    std::iota(uins.begin(), uins.end(), 500);
    auto& players = PlayerModel::GetInstance();
    players.ReqOnlineListInfo(uins, false);
    players.ReqOnlineListInfo({}, false);
    players.ReqBatchQueryPlayerStatus(std::span(uins).first(60));
    players.ReqSetOpenInfo(1);
    players.ReqOpenInfo();
    // "get" belongs to the last question asked, so once it is there the earlier ones have arrived
    // too.
    stepUntil([&] { return heard.find("get") != heard.npos; });
    EXPECT_EQ(heard,
              "match 17 seen 10001,8,2,0 players 60,500 players 1,560 status 10001,60 set 10001,20018,1 "
              "get 10001,20018 ");
}

TEST_F(QuestionsTest, TheFirstTouchAfterARestTriesTheLine) {
    on<AppStatusSvr::CReqGetServerTime>(14705, 147, [](auto& out, auto&) { out << "time"; });
    logIn("lurvi-ming");
    ASSERT_TRUE(stepUntil([&] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));
    TimeModel::GetInstance().Init();
    PlayerModel::GetInstance().SetMyUin(hall().GetUIN());
    // Lets the clock run on, touches the screen, and returns what the server has heard by the time
    // no such question is open.
    const auto touchAfter = [&](std::chrono::seconds rest) {
        clock += rest;
        tap({9, 9});
        stepUntil([] { return !net().isOpen({CS_TAMBOHALL_SERVER_TIME}); });
        return std::exchange(heard, {});
    };
    EXPECT_EQ(touchAfter(60s), "time ");
    // Five rests of 9 seconds make 45 in all and still no question: each touch starts the rest
    // anew. The limit is 10 seconds without one.
    for (int touch = 0; touch < 5; ++touch) EXPECT_EQ(touchAfter(9s), "") << "a busy finger";
    EXPECT_EQ(touchAfter(10s), "time ");
    // While a game is being played, even a long rest leads to no question.
    const Playing game(Play::Game);
    EXPECT_EQ(touchAfter(60s), "");
}

// A model that wants to know the time.
struct Asker : NetModel<Asker> {
    static bool ask() { return request(CS_TAMBOHALL_SERVER_TIME); }
    static bool isAsking() { return isOpen({CS_TAMBOHALL_SERVER_TIME}); }
    void OnTime(const AppStatusSvr::CRspGetServerTime&) { heard += "time "; }
    void OnNoTime(const Unanswered& question) {
        // The question is already closed when the model hears of its end, so the handler may ask
        // again at once.
        EXPECT_FALSE(isAsking());
        heard += question.end == End::NotSent ? "not sent " : "nothing ";
    }
    static std::span<const Route> routes() {
        static constexpr Route kRoutes[] = {
            route<SC_TAMBOHALL_SERVER_TIME, &Asker::OnTime, &Asker::OnNoTime>};
        return kRoutes;
    }
    std::string heard;
};

TEST_F(QuestionsTest, AModelHearsHowItsQuestionEnds) {
    Asker& model = Asker::GetInstance();
    model.Init();
    engine::Ref screen;
    // The notice comes for every question, hence the look at the number. It comes both when one is
    // asked and when it ends, and `isAsking` tells the two apart.
    engine::notices().observe(&screen, NOTIFY_ON_QUESTION, [&](int request) {
        if (request == CS_TAMBOHALL_SERVER_TIME) model.heard += Asker::isAsking() ? "asks " : "done ";
    });
    const auto ask = [&] {
        Asker::ask();
        stepUntil([] { return !Asker::isAsking(); });
        return std::exchange(model.heard, {});
    };
    // Without a login nothing can leave, yet the question opens and ends in the usual order: first
    // the model hears of it, then the screens.
    EXPECT_EQ(ask(), "asks not sent done ");
    logIn("lurvi-ming");
    ASSERT_TRUE(stepUntil([&] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));
    EXPECT_EQ(ask(), "asks time done ");

    server.community.isSilent = true;
    EXPECT_TRUE(Asker::ask());
    // Still open after 13 seconds and given up by 16, with the handler called once.
    seconds(13);
    EXPECT_EQ(model.heard, "asks ");
    seconds(3);
    EXPECT_EQ(std::exchange(model.heard, {}), "asks nothing done ");

    EXPECT_TRUE(Asker::ask());
    // A lost line ends the question within a frame, without waiting for its time to run out.
    hall().part<SorvGame::CGameHallProtocolManagerImp>().DoSimulatorDisconnect();
    frames();
    EXPECT_EQ(model.heard, "asks nothing done ") << "at once";
}

// Makes nothing of an answer that doesn't come.
struct Carefree : NetModel<Carefree> {
    void OnFriends(const Murnel::CRspGetGameFriendPara&) {}
    void OnDone(const Murnel::CRspOperGameFriendPara&) {}
    static std::span<const Route> routes() {
        // Neither route has a third name, so the usual treatment of a missing answer applies.
        static constexpr Route kRoutes[] = {route<SC_TAMBOHALL_GAME_FRIEND, &Carefree::OnFriends>,
                                            route<SC_TAMBOHALL_OPER_GAME_FRIEND, &Carefree::OnDone>};
        return kRoutes;
    }
};

struct DeedsTest : ScreenTest, World {
    DeedsTest() { frame({1136, 640}); }
};

TEST_F(DeedsTest, APlayerIsToldWhenNothingComesOfWhatHeHasDone) {
    Carefree::GetInstance().Init();
    // Sends a request and lets up to 20 seconds pass, one at a time, until it is no longer open.
    // The tip is read right then, before it can fade.
    const auto lose = [&](const Request& request) {
        EXPECT_TRUE(net().OnSendMessage(request));
        for (int left = 20; left > 0 && net().isOpen({request.number}); --left) seconds(1);
        return tip();
    };
    // Logged in, but to a server that doesn't answer: the requests do leave, and only their time
    // ends them.
    logInToSilence();
    EXPECT_EQ(lose(CS_TAMBOHALL_GET_GAME_FRIEND), "") << "the client has asked by itself";
    // Adding a friend is the player's own doing, so this time he reads the message.
    EXPECT_EQ(lose({CS_TAMBOHALL_OPER_GAME_FRIEND, TCMD_OPER_GAME_FRIEND{.dwPeerUin = 10002}}),
              textOf("NetTimeOut"));
}

}  // namespace
}  // namespace game
