// The gateway between the models and the servers: from the number of a request to the number of its answer.
#include "game/bridge/NetManager.h"

#include <gmock/gmock.h>

#include "engine/loop/Clock.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/notices/Notices.h"
#include "game/playing/Playing.h"
#include "game/shell/models/CXModelBase.h"
#include "hall/core/TamboHall.h"
#include "hall/game/OtherMsgBlock.h"
#include "messages/community/AppStatus.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/testing/Bytes.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::Pair;
using namespace std::string_literals;

struct NetManagerTest : OnlineTest {
    // Writes down what it hears, and asks who has come as soon as somebody has.
    struct Model : CXModelBase {
        explicit Model(std::string& story) : story(story) {
            for (int id = 1; id < 1000; ++id) net().SubscribeMessage(TamboHallCallbackID(id), this);
        }
        ~Model() override { net().UnSubscribeAllMessage(this); }

        void OnCommandDataRecv(int id, std::span<const std::uint8_t> data) override {
            story += std::to_string(id) + " ";
            if (id == SC_TAMBOHALL_LOGIN_END) {
                net().OnSendMessage(CS_TAMBOHALL_GET_LOGIN_INFO);
                story += "asked ";
            }
            if (id == SC_TAMBOHALL_LOGIN_INFO) me = *recordOf<TCMD_LOGIN_INFO>(data);
        }
        std::string& story;
        TCMD_LOGIN_INFO me;
    };

    NetManagerTest() {
        for (const auto& event : {NotifyOnNetworkReconnectTwice, NotifyOnNetworkDisconnectedHomeSiguo})
            engine::notices().observe(&statistics, event,
                                      [this, name = event.name] { story += name + " "s; });
    }
    ~NetManagerTest() override { engine::wallClock().use({}); }

    void expectStory(const std::string& words) {
        stepUntil([&] { return story.size() >= words.size(); });
        EXPECT_EQ(std::exchange(story, {}), words);
    }

    static void ping() {
        SorvGame::GetTamboHallInstance().tell(&SorvGame::ITamboHallEventToGame::OnResponsePing, 80);
    }

    std::string story;
    Model model{story};
    engine::Ref statistics;
};

TEST_F(NetManagerTest, ALoginEndsWithWhoHasCome) {
    logIn("zank-gang");
    expectStory("3 121 NotifyOnNetworkReconnectTwice 4 1 13 asked ");
    EXPECT_EQ(model.me.dwUin, 3000000001u);
    EXPECT_EQ(model.me.iAccountType, 2);
    EXPECT_THAT(server.refusals, ElementsAre());
}

TEST_F(NetManagerTest, ARefusedLoginSaysHowFarItCame) {
    auto account = accountOf(server.world.players[0]);
    account.tokens[0].value = "wrong";
    net().OnSendMessage(CS_TAMBOHALL_LOGIN, loginOf(account));
    expectStory("2 ");
}

// From the search for a room to the way out of it.
TEST_F(NetManagerTest, ATableForTwo) {
    logIn("lurvi-ming");
    expectStory("3 121 NotifyOnNetworkReconnectTwice 1 13 asked 4 214 ");
    net().OnSendMessage(CS_TAMBOHALL_ENTER_GAME, TCMD_ENTER_GAME{.dwSceneID = 10087});
    expectStory("5 103 ");
    net().OnSendMessage(CS_TAMBOHALL_SIT_DOWN);
    expectStory("111 150 ");
    net().OnSendMessage(CS_TAMBOHALL_STAND_UP);
    expectStory("101 ");
    net().OnSendMessage(CS_TAMBOHALL_LEAVE_ROOM);
    expectStory("10 ");

    // A friend's room, and that one again.
    net().OnSendMessage(CS_TAMBOHALL_ENTER_FRIEND_INVITE_ROOM,
                        TCMD_ENTER_FRIEND_INVITE_ROOM{.shSvrID = 7, .shRoomID = 1, .dwSceneID = 11087});
    expectStory("5 103 ");
    net().OnSendMessage(CS_TAMBOHALL_LEAVE_ROOM);
    expectStory("10 ");
    net().OnSendMessage(CS_TAMBOHALL_REENTER_ROOM);
    expectStory("5 103 ");
}

TEST_F(NetManagerTest, TheFirstSubscriberStays) {
    std::string other;
    {
        Model late(other);
        EXPECT_FALSE(net().SubscribeMessage(SC_TAMBOHALL_PING, &late));
    }
    ping();
    EXPECT_EQ(other, "");
    EXPECT_EQ(story, "114 ");
}

TEST_F(NetManagerTest, TellsTheModelThenTheWatchThenTheScreens) {
    engine::Ref screen;
    engine::notices().observe(&screen, NOTIFY_PING, [this] { story += "screen "; });
    net().SetWatch({.came = [this](auto) { story += "watch "; }});
    for (int i = 0; i < 3; ++i) net().OnSendMessage(CS_TAMBOHALL_RESET);
    ping();
    EXPECT_EQ(story, "114 watch screen ");
}

TEST_F(NetManagerTest, EndsWithoutAWord) {
    logIn("lurvi-ming");
    expectStory("3 121 NotifyOnNetworkReconnectTwice 1 13 asked 4 214 ");
    net().OnSendMessage(CS_TAMBOHALL_ENTER_GAME, TCMD_ENTER_GAME{.dwSceneID = 10087});
    expectStory("5 103 ");
    NetManager::Finalize();
    seconds(2);
    EXPECT_EQ(story, "");
    EXPECT_FALSE(SorvGame::FindTamboHall());
}

TEST_F(NetManagerTest, AMoveMustBeAnsweredInTime) {
    std::vector<std::pair<int, int>> watched;
    net().SetWatch(
        {.sent = [&](auto request, auto, int seconds) { watched.emplace_back(request, seconds); }});
    for (std::uint8_t first : {17, 56, 57, 18})
        net().OnSendMessage(CS_TAMBOHALL_GAME_MSG, TCMD_SEND_GAME_MSG{.iDataLen = 1, .abyData = {first}});
    EXPECT_THAT(watched, ElementsAre(Pair(300, 3), Pair(300, 3), Pair(300, 3)));
}

// Only a running game makes him go back to his room by himself, and only after more than twenty seconds.
TEST_F(NetManagerTest, BackInTheForeground) {
    const struct {
        std::int64_t away;
        bool inPlay, reconnects;
    } cases[] = {{20'000, true, false}, {20'500, true, true}, {60'000, false, false}, {-5'000, true, true}};
    for (const auto& [away, inPlay, reconnects] : cases) {
        std::int64_t now = 1'000'000;
        engine::wallClock().use([&now] { return now; });
        std::optional<Playing> game;
        if (inPlay) game.emplace(Play::Game);
        net().enterBackground();
        now += away;
        net().enterForeground();
        const bool told =
            std::exchange(story, {}).find(NotifyOnNetworkDisconnectedHomeSiguo.name) != story.npos;
        EXPECT_EQ(told, reconnects) << away;
    }
}

TEST_F(NetManagerTest, WhatTheServerOrders) {
    const std::string gb2312 = "\xC4\xE3\xBA\xC3";
    const struct {
        int command, error;
        std::uint8_t format;
        std::string text;
        const engine::Notice<std::string>& notice;
        std::string told;
    } cases[] = {
        {100, 10300, 2, gb2312, REQUEST_LOGOUT_BLOCK, "你好"},
        {101, 10400, 1, "1700000000", NOTIFY_CENTER_CONTROL_FORBID, "1700000000"},
        {101, 0, 1, "你好", REQUEST_LOGOUT, "你好"},
        {102, 10300, 3, "?", NOTIFY_FROM_SERVER, ""},
    };
    engine::Ref ear;
    std::string heard;
    for (const auto& row : cases)
        engine::notices().observe(&ear, row.notice, [&heard, &row](const std::string& text) {
            heard += row.notice.name + (":" + text);
        });
    for (const auto& row : cases) {
        AppStatus::TReLoginSpecInfo order{.iFirstErrCode = row.error, .bErrMsgCodeFormat = row.format};
        order.set_szErrMsg(row.text);
        AppStatus::CNotifyClientExeCommond push{.iFirstLvlCmd = row.command};
        push.set_szSpecInfo(messages::testing::packed(order));
        SorvGame::GetTamboHallInstance().tell(
            &SorvGame::ITamboHallEventToGame::OnLirraSvrCommonProtocolResult,
            SorvGame::_tagMsgHead{.shMsgID = 14710}, messages::testing::packed(push));
        EXPECT_EQ(std::exchange(heard, {}), row.notice.name + (":" + row.told));
    }
}

}  // namespace
}  // namespace game
