// The gateway between the models and the servers: from the number of a request to the number of its answer.
#include "game/bridge/NetManager.h"

#include <gmock/gmock.h>

#include "game/bridge/account/LoginInfoManager.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/bridge/testing/Reports.h"
#include "game/notices/Login.h"
#include "game/notices/Network.h"
#include "game/playing/Playing.h"
#include "game/shell/models/CXModelBase.h"
#include "hall/core/TamboHall.h"
#include "hall/platform/text/Hex.h"
#include "messages/community/AppStatus.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/testing/Bytes.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using testing::Contains;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;
using testing::StartsWith;

// Holds one Model that subscribes from the start and writes down what arrives, so a test sends a
// request and compares the list of answer numbers.
struct NetManagerTest : OnlineTest {
    // Takes every answer, and asks who has come as soon as somebody has.
    struct Model : CXModelBase {
        Model() {
            // What SubscribeMessage returns is added up: a number that is already taken adds
            // nothing, which is how TheFirstSubscriberStays comes to 0.
            for (int answer = 1; answer < 1000; ++answer) subscribed += net().SubscribeMessage(answer, this);
        }
        ~Model() override { net().UnSubscribeAllMessage(this); }

        void OnCommandDataRecv(const Answer& answer) override {
            // Written down before anything else, because the request below is answered inside this
            // very call: LOGIN_END has to stand before LOGIN_INFO in the list.
            told.push_back(answer.number);
            if (const auto* info = answer.get(SC_TAMBOHALL_LOGIN_INFO)) me = *info;
            // The parcel gives the record itself, not a copy, so whoever is told next sees the
            // change: 80 becomes 81.
            if (auto* ping = answer.get(SC_TAMBOHALL_PING)) ++ping->iMilliseconds;
            if (answer.number != SC_TAMBOHALL_LOGIN_END) return;
            net().OnSendMessage(CS_TAMBOHALL_GET_LOGIN_INFO);
            EXPECT_NE(me.dwUin, 0u) << "answered at once";
        }
        int subscribed = 0;
        std::vector<int> told;
        TCMD_LOGIN_INFO me;
    };

    // Waits for at least that many answers, then compares them exactly and in order, so one too
    // many fails as well. Emptying the list lets the next call count from zero.
    void expect(std::vector<int> answers) {
        stepUntil([&] { return model.told.size() >= answers.size(); });
        EXPECT_THAT(std::exchange(model.told, {}), ElementsAreArray(answers));
    }
    void logInAndWait() {
        logIn("lurvi-ming");
        // LOGIN_INFO is the answer to Model's own request at LOGIN_END. All six are taken out
        // here, so the test that follows starts with an empty list.
        expect({SC_TAMBOHALL_AUTH_OK, SC_TAMBOHALL_LIRRA_CONNECTED, SC_TAMBOHALL_LOGIN_END,
                SC_TAMBOHALL_LOGIN_INFO, SC_TAMBOHALL_PLAYER_INFO, SC_TAMBOHALL_PERSONAL_INFO});
    }

    static void ping() {
        SorvGame::GetTamboHallInstance()->tell(&SorvGame::ITamboHallEventToGame::OnResponsePing, 80);
    }

    Reports reports;
    Model model;
};

TEST_F(NetManagerTest, ALoginEndsWithWhoHasCome) {
    SorvGame::GetWebSettings().selfProfileAppId = 7;  // which is for that one question alone
    logIn("zank-gang");
    expect({SC_TAMBOHALL_AUTH_OK, SC_TAMBOHALL_LIRRA_CONNECTED, SC_TAMBOHALL_PLAYER_INFO,
            SC_TAMBOHALL_LOGIN_END, SC_TAMBOHALL_LOGIN_INFO});
    EXPECT_EQ(model.me.dwUin, 3000000001u);
    EXPECT_EQ(model.me.iAccountType, 2);
    EXPECT_THAT(reports.take(), Contains(StartsWith("NotifyOnNetworkReconnectTwice")));
    EXPECT_THAT(server.refusals, IsEmpty());
    EXPECT_EQ(hall().GetOpenAppid(), LoginInfoManager::appidOf(LoginType::Zank));
}

TEST_F(NetManagerTest, ARefusedLoginSaysHowFarItCame) {
    auto account = accountOf(server.world.players[0]);
    account.tokens[0].value = "wrong";
    net().OnSendMessage(CS_TAMBOHALL_LOGIN, loginOf(account));
    expect({SC_TAMBOHALL_LOGIN_FAILED});
}

// From the search for a room to the way out of it.
TEST_F(NetManagerTest, ATableForTwo) {
    logInAndWait();
    net().OnSendMessage(CS_TAMBOHALL_ENTER_GAME, {.dwSceneID = 10087});
    expect({SC_TAMBOHALL_ENTER_ROOM_SUCCESS, SC_TAMBOHALL_PLAYER_MONEY_CHANGE});
    net().OnSendMessage(CS_TAMBOHALL_SIT_DOWN);
    expect({SC_TAMBOHALL_USER_LIST, SC_TAMBOHALL_GAME_MSG});
    net().OnSendMessage(CS_TAMBOHALL_STAND_UP);
    expect({SC_TAMBOHALL_USER_EXIT});
    net().OnSendMessage(CS_TAMBOHALL_LEAVE_ROOM);
    expect({SC_TAMBOHALL_LEAVE_ROOM});

    // A friend's room, and that one again.
    net().OnSendMessage(CS_TAMBOHALL_ENTER_FRIEND_INVITE_ROOM,
                        {.shSvrID = 7, .shRoomID = 1, .dwSceneID = 11087});
    expect({SC_TAMBOHALL_ENTER_ROOM_SUCCESS, SC_TAMBOHALL_PLAYER_MONEY_CHANGE});
    net().OnSendMessage(CS_TAMBOHALL_LEAVE_ROOM);
    expect({SC_TAMBOHALL_LEAVE_ROOM});
    // This request names no room, so the gateway must still know the last one, room 1 on server 7,
    // after he has left it.
    net().OnSendMessage(CS_TAMBOHALL_REENTER_ROOM);
    expect({SC_TAMBOHALL_ENTER_ROOM_SUCCESS, SC_TAMBOHALL_PLAYER_MONEY_CHANGE});
}

TEST_F(NetManagerTest, WhatIsAskedAtTheTable) {
    logInAndWait();
    net().OnSendMessage(CS_TAMBOHALL_ENTER_GAME, {.dwSceneID = 10087});
    expect({SC_TAMBOHALL_ENTER_ROOM_SUCCESS, SC_TAMBOHALL_PLAYER_MONEY_CHANGE});
    std::vector<std::string> heard;
    auto& frames = server.rooms.frames;
    // The old handler is copied into the capture before the new one takes its place, so each
    // message is noted and still gets its usual answer.
    frames.onMessage = [&heard, answer = frames.onMessage](const localserver::FrameServer::Request& request) {
        const auto& [head, body] = request.message;
        heard.push_back(std::to_string(head.shMsgID) + " " + ZKGPlatform::BufferToHexString(body));
        answer(request);
    };
    // Gives the first message the server hears after the request, as its ID, a blank and the body
    // in hex. If the wait ends with nothing heard, the empty string makes the comparison fail.
    const auto ask = [&](const Request& request) {
        heard.clear();
        net().OnSendMessage(request);
        stepUntil([&] { return !heard.empty(); });
        return heard.empty() ? "" : heard.front();
    };

    // The blank after each ID belongs to the match, so that 15803 cannot pass for the beginning of
    // a longer number.
    const std::pair<TamboHallRequestID<>, const char*> plain[] = {
        {CS_TAMBOHALL_SIT_DOWN, "15803 "},     {CS_TAMBOHALL_READY, "15810 "},
        {CS_TAMBOHALL_START_REPLAY, "15806 "}, {CS_TAMBOHALL_GROUP_MEMBER_READY, "15854 "},
        {CS_TAMBOHALL_STAND_UP, "15804 "},
    };
    for (const auto& [request, command] : plain) EXPECT_THAT(ask(request), StartsWith(command));

    // The length is held between 0 and 1024: -1 sends no data, 70000 sends 1024 bytes. Each byte
    // is two hex digits after the six characters of ID and blank, so the rows give 30, 26 and 2074
    // characters.
    for (const auto& [length, sent] : {std::pair(2, 2), {-1, 0}, {70'000, 1024}}) {
        const TCMD_SEND_GAME_MSG move{.iDataLen = length, .abyData = {0x99, 5}};
        EXPECT_THAT(ask({CS_TAMBOHALL_GAME_MSG, move}),
                    testing::AllOf(StartsWith("15813 "), SizeIs(6 + 2 * (4 + 4 + 2 + sent))));
    }
    // The message has an order of its own, each number in two bytes with the high one first: type
    // 4 goes as 0004 before talk 3 as 0003, though the record has them the other way round.
    TCMD_SEND_CHAT_MSG talk{
        .iTableID = 1, .iPlayerID = 2, .iTalkID = 3, .iType = 4, .iDataLen = 2, .abyData = {0xAA, 0xBB}};
    EXPECT_EQ(ask({CS_TAMBOHALL_CHAT_MSG, talk}),
              "15821 00000000"
              "0001"
              "0004"
              "0003"
              "0002"
              "aabb");
}

TEST_F(NetManagerTest, TheFirstSubscriberStays) {
    Model late;
    EXPECT_EQ(late.subscribed, 0);
    ping();
    expect({SC_TAMBOHALL_PING});
    EXPECT_THAT(late.told, IsEmpty());
}

TEST_F(NetManagerTest, TheGatewayComesAfterTheSubscriber) {
    engine::Ref screen;
    int shown = 0, watched = 0;
    engine::notices().observe(&screen, NOTIFY_PING, [&](int milliseconds) { shown = milliseconds; });
    net().SetWatch({.came = [&](int answer) { watched = answer; }});
    for (int i = 0; i < 3; ++i) net().OnSendMessage(CS_TAMBOHALL_RESET);  // it listens but once
    ping();
    EXPECT_EQ(watched, SC_TAMBOHALL_PING);
    // The hall reports 80 and Model adds 1. A notice posted before the subscriber had its turn
    // would show 80.
    EXPECT_EQ(shown, 81) << "as the subscriber has left the record";
}

TEST_F(NetManagerTest, EndsWithoutAWord) {
    logInAndWait();
    net().OnSendMessage(CS_TAMBOHALL_ENTER_GAME, {.dwSceneID = 10087});
    expect({SC_TAMBOHALL_ENTER_ROOM_SUCCESS, SC_TAMBOHALL_PLAYER_MONEY_CHANGE});
    // He is still in a room here and the list is empty after expect(), so even a farewell such as
    // LEAVE_ROOM within the two seconds would show.
    NetManager::Finalize();
    seconds(2);
    EXPECT_THAT(model.told, IsEmpty());
    EXPECT_FALSE(SorvGame::GetTamboHallInstance());
}

TEST_F(NetManagerTest, AMoveMustBeAnsweredInTime) {
    std::vector<std::pair<int, int>> watched;
    net().SetWatch(
        {.sent = [&](auto request, auto, int seconds) { watched.emplace_back(request, seconds); }});
    // Four moves go out and three are watched, so the first byte decides whether an answer is due
    // within 3 seconds. The watch hears of a question as it is sent, without a step.
    for (std::uint8_t first : {17, 56, 57, 18})
        net().OnSendMessage(CS_TAMBOHALL_GAME_MSG, {.iDataLen = 1, .abyData = {first}});
    EXPECT_THAT(watched, testing::AllOf(testing::SizeIs(3), testing::Each(Pair(CS_TAMBOHALL_GAME_MSG, 3))));
}

// Only a running game makes him go back to his room by himself, and only after more than twenty seconds.
TEST_F(NetManagerTest, BackInTheForeground) {
    const struct {
        std::chrono::milliseconds away;
        bool inPlay, reconnects;
    } cases[] = {{20s, true, false}, {20'500ms, true, true}, {60s, false, false}, {-5s, true, true}};
    // Exactly 20 seconds is not enough, 20.5 is. A clock set back, here by 5 seconds, counts as a
    // long absence.
    for (const auto& [away, inPlay, reconnects] : cases) {
        std::optional<Playing> game;
        if (inPlay) game.emplace(Play::Game);
        net().enterBackground();
        clock += away;
        net().enterForeground();
        EXPECT_THAT(reports.take(), SizeIs(reconnects ? 1 : 0)) << away.count();
    }
}

TEST_F(NetManagerTest, WhatTheServerOrders) {
    const std::string gb2312 = "\xC4\xE3\xBA\xC3";
    // Command and error together choose the notice: 101 logs out with error 0 but forbids with
    // 10400. Format 2 is turned from GB2312 into UTF-8, 1 stays as it is, 3 gives no text. The cut
    // at 1023 bytes never splits a character: 1021 letters and one of three bytes make 1024, so
    // that last one goes whole.
    const struct {
        int command, error;
        std::uint8_t format;
        std::string text;
        const engine::Notice<ServerWord>& notice;
        std::string told;
    } cases[] = {
        {100, 10300, 2, gb2312, REQUEST_LOGOUT_BLOCK, "你好"},
        {101, 10400, 1, "1700000000", NOTIFY_CENTER_CONTROL_FORBID, "1700000000"},
        {101, 0, 1, "你好", REQUEST_LOGOUT, "你好"},
        {102, 10300, 3, "?", NOTIFY_FROM_SERVER, ""},
        {102, 0, 1, std::string(1023, 'x'), NOTIFY_FROM_SERVER, std::string(1023, 'x')},
        {102, 0, 1, std::string(1024, 'x'), NOTIFY_FROM_SERVER, std::string(1023, 'x')},
        {102, 0, 1, std::string(1021, 'x') + "好", NOTIFY_FROM_SERVER, std::string(1021, 'x')},
    };
    engine::Ref ear;
    std::string heard;
    // All four notices write their names into one string, so the comparison below also fails if a
    // wrong one is posted, or two at once.
    for (const auto* notice :
         {&REQUEST_LOGOUT_BLOCK, &NOTIFY_CENTER_CONTROL_FORBID, &REQUEST_LOGOUT, &NOTIFY_FROM_SERVER})
        engine::notices().observe(&ear, *notice, [&heard, notice](const ServerWord& word) {
            heard += notice->name + std::to_string(word.code) + ":" + word.text;
        });
    for (const auto& row : cases) {
        AppStatus::TReLoginSpecInfo order{.iFirstErrCode = row.error, .bErrMsgCodeFormat = row.format};
        order.set_szErrMsg(row.text);
        AppStatus::CNotifyClientExeCommond push{.iFirstLvlCmd = row.command};
        push.set_szSpecInfo(messages::testing::packed(order));
        SorvGame::GetTamboHallInstance()->tell(
            &SorvGame::ITamboHallEventToGame::OnLirraSvrCommonProtocolResult,
            SorvGame::_tagMsgHead{.shMsgID = 14710}, messages::testing::packed(push));
        EXPECT_EQ(std::exchange(heard, {}), row.notice.name + std::to_string(row.error) + ":" + row.told);
    }
}

}  // namespace
}  // namespace game
