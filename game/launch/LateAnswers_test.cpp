// Servers that answer in another order than ours, or tell more.
#include <gmock/gmock.h>

#include "game/launch/LaunchedTest.h"
#include "game/models/LayoutModel.h"
#include "game/models/MatchModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/tasks/TaskModel.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Vip.h"
#include "localserver/Otherwise.h"

namespace game {
namespace {

struct LateAnswersTest : LaunchedTest {
    static constexpr std::int16_t kProfile = 16033, kFormations = 16096, kTasks = 19700, kMatch = 23001;
    static constexpr std::int16_t kQuestions[] = {kProfile, kFormations, kTasks, kMatch};

    // The second of waiting lets these questions reach the server before its record is cleared.
    // What it hears afterwards is what the client asks again by itself, and the counts below rest
    // on that.
    void askForAll() {
        PlayerModel::GetInstance().ReqPersonalInfo(uin());
        TaskModel::GetInstance().ReqGetTaskList();
        LayoutModel::GetInstance().ReqLayoutInfo();
        MatchModel::GetInstance().QueryMatchInfo();
        wait(1);
        server.community.heard.clear();
    }
    // Other commands in the record are left out, so traffic of the open screen does not spoil the
    // count.
    auto countQuestions() const {
        return std::ranges::count_if(server.community.heard, [](std::int16_t command) {
            return std::ranges::count(kQuestions, command) > 0;
        });
    }
};

TEST_F(LateAnswersTest, AnOlderPurseUndoesNoExchange) {
    wait(6);  // the home screen has asked for all that it wants
    localserver::otherwise(server, "the purse is told one answer late");
    const auto diamonds = estate().diamonds;
    press(UI_TYPE_HOME, "Button_coin");
    press(UI_TYPE_RECHARGE, "Button_buy");
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    // First the exchange has to show in estate(), then two more seconds let the late purse reach
    // the client. Comparing at once could pass before the older figures had a chance to overwrite
    // the newer ones.
    ASSERT_TRUE(live(5, [&] { return estate().diamonds < diamonds; }));
    wait(2);
    const PlayerOnlineInfo& mine = *PlayerModel::GetInstance().GetMyInfo();
    EXPECT_EQ(mine.iDiamond, estate().diamonds);
    EXPECT_EQ(mine.llCoin, estate().coins);
}

// Everybody's client asks, when a server has too much to do.
TEST_F(LateAnswersTest, WhatStaysUnansweredIsAskedLessAndLess) {
    // A reply goes out only when send is called, so these four commands stay unanswered while all
    // others are answered at once.
    server.community.frames.onReply = [&](std::int16_t command, auto send) {
        if (std::ranges::count(kQuestions, command) == 0) send();
    };
    // Clearing the record first keeps earlier questions from ending the wait at once. If nothing
    // is asked within 400 seconds the expectation fails, and the time waited is returned all the
    // same.
    const auto secondsUntilAsked = [this](std::int16_t command) {
        server.community.heard.clear();
        const auto from = clocks::seconds();
        EXPECT_TRUE(doze(400, [&] { return server.community.hasHeard(command); }));
        return clocks::seconds() - from;
    };
    wait(3);
    askForAll();
    doze(600, [] { return false; });
    // Five to ten repeats in 600 seconds mean one in 60 to 120 seconds on average. A client that
    // kept asking every 10 seconds would come to about 60.
    for (const std::int16_t command : kQuestions)
        EXPECT_THAT(std::ranges::count(server.community.heard, command),
                    testing::AllOf(testing::Ge(5), testing::Le(10)))
            << command;

    // This result is dropped: the call only runs up to the moment of a question, so that the next
    // one measures a whole gap and not the rest of one.
    secondsUntilAsked(kMatch);
    EXPECT_THAT(secondsUntilAsked(kMatch), testing::AllOf(testing::Ge(300), testing::Le(320)));
    // After 60 seconds of a gap of at least 300, some 240 would still be left. A question within
    // 10 seconds therefore shows that the new connection does not inherit the long wait.
    doze(60, [] { return false; });
    server.community.frames.hangUpAll();
    EXPECT_LE(secondsUntilAsked(kMatch), 10) << "on the new line";
    EXPECT_LE(secondsUntilAsked(kMatch), 30);
}

// Each answer comes, but 14 to 40 seconds after its question.
TEST_F(LateAnswersTest, WhatIsAnsweredTooLateIsAskedLessAndLess) {
    std::vector<std::pair<std::int64_t, std::function<void()>>> answers;
    wait(6);
    server.community.frames.onReply = [&](std::int16_t, auto send) {
        // The delay is 14 plus a remainder from 0 to 26. The first five answers wait 14, 21, 28,
        // 35 and 15 seconds, so the fifth can overtake the fourth.
        answers.emplace_back(clocks::seconds() + 14 + answers.size() * 7 % 27, std::move(send));
    };
    askForAll();
    doze(600, [&] {
        // The slot is emptied before its answer is sent, so no answer goes out twice although this
        // runs again and again for 600 seconds.
        for (auto& [time, send] : answers)
            if (send && time <= clocks::seconds()) std::exchange(send, nullptr)();
        return false;
    });
    EXPECT_LT(countQuestions(), 30);

    server.community.frames.onReply = nullptr;
    doze(320, [] { return false; });  // what was still to be asked again has its answer in time
    server.community.frames.onReply = [](std::int16_t, auto) {};
    // From here nothing is answered. The record is cleared in here too, so the question awaited
    // below is a repeat; coming within 20 seconds, it shows that answers in time have undone the
    // long gaps.
    askForAll();
    EXPECT_TRUE(doze(20, [this] { return server.community.hasHeard(kMatch); }))
        << "the first miss since then";
}

TEST_F(LateAnswersTest, AnOlderPurseThatComesLateIsNoNews) {
    std::vector<std::function<void()>> answers;
    // Only the first purse is held back; once answers has an entry, later replies with the same
    // command pass.
    server.community.frames.onReply = [&](std::int16_t command, auto send) {
        command == 16033 && answers.empty() ? answers.push_back(send) : send();
    };
    PlayerModel::GetInstance().ReqGetCoinDiamond();
    // The diamonds may be added only after the first reply is held, or it could already carry the
    // new sum.
    ASSERT_TRUE(live(5, [&] { return !answers.empty(); }));
    estate().diamonds += 60;
    PlayerModel::GetInstance().ReqPersonalInfo(uin());
    wait(20);
    const PlayerOnlineInfo& mine = *PlayerModel::GetInstance().GetMyInfo();
    // The newer purse must have arrived by now, otherwise the older one would have nothing to
    // overwrite and the last check would prove little.
    ASSERT_EQ(mine.iDiamond, estate().diamonds);
    answers.front()();
    wait(1);
    EXPECT_EQ(mine.iDiamond, estate().diamonds);
}

TEST_F(LateAnswersTest, AGiftWaitsUntilHeIsHome) {
    server.community.vipGifts.of(uin()).lastDay = 0;
    localserver::otherwise(server, "VIP players hear of their gifts as they enter a room");
    restart();
    FeatureSwitches::GetInstance().m_bVipOn = true;
    EXPECT_FALSE(isOpen(UI_TYPE_VIP_DAILY_GET));
    press(UI_TYPE_HOME, "button_dantiao");
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_CONTROLLER); }));
    // Three seconds in the room give the news time to come, so the closed window below means that
    // it waits.
    wait(3);
    EXPECT_FALSE(isOpen(UI_TYPE_VIP_DAILY_GET));
    SelectFieldModel::GetInstance().ReqExitGame();
    wait(1);
    switchMainScene(MAIN_SCENE_GAMESELECT);
    EXPECT_TRUE(live(3, [] { return isOpen(UI_TYPE_VIP_DAILY_GET); }));
}

TEST_F(LateAnswersTest, NobodyReadsAgainWhatTheSignInHasBrought) {
    localserver::otherwise(server, "who has signed in is told what it has brought");
    restart();
    wait(3);
    EXPECT_FALSE(isOpen(UI_TYPE_ITEM_GET));
}

}  // namespace
}  // namespace game
