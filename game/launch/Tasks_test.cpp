// A task, from the game that it asks for to the coins in the purse.
#include <gmock/gmock.h>

#include "game/launch/LaunchedTest.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/models/tasks/TaskModel.h"
#include "game/screens/store/StoreTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"
#include "sdk/Orvo.h"
#include "sdk/local/LocalSdk.h"

namespace game {
namespace {

// Runs against the local server: a test changes its records, lets the client live until the change
// shows, and presses the buttons that a player would.
struct TasksTest : LaunchedTest {
    static engine::Node* find(eUIType screen, const char* widget) {
        return UIManager::GetInstance().GetUILayer(screen)->find(widget);
    }
    static bool waits() { return find(UI_TYPE_HOME, "Button_task/Image_redPoint")->visible(); }
    static engine::ListView& list(const char* name) {
        return *engine::cast<engine::ListView>(find(UI_TYPE_TASK, name));
    }
    // The reward of the topmost task.
    void take(const char* tab) {
        // The task screen must be open with this list on it. A failed ASSERT below ends only this
        // helper, and the test that called it goes on.
        tap(*list(tab).item(0)->find("Button_get"));
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_ITEM_GET); }));
        seconds(1);
        press(UI_TYPE_ITEM_GET, "Button_ok");
        ASSERT_TRUE(live(5, [] { return !isOpen(UI_TYPE_ITEM_GET); }));
    }
};

TEST_F(TasksTest, WhoLeavesAtOnceIsToldAllTheSame) {
    constexpr std::int16_t kClaim = 16083;
    server.community.players.played(uin(), localserver::Mode::TwoPlayers, true, 10);
    server.community.quests.tellProgress(uin());
    const auto waiting = [] { return TaskModel::GetInstance().GetFinishTaskNum(); };
    // The one game recorded leaves three rewards waiting. Each round below takes one, so the count
    // goes 3, 2, 1.
    ASSERT_TRUE(live(8, [&] { return waiting() == 3; }));
    for (const bool isAnswered : {false, true}) {
        const int before = waiting();
        press(UI_TYPE_HOME, "ImageTaskClick");
        // In the first round the reply to the claim is held back while all others pass; in the
        // second that one passes too.
        server.community.frames.onReply = [&](std::int16_t answered, auto send) {
            if (answered != kClaim || isAnswered) send();
        };
        auto* get = list("ListView_daily").item(0)->find<engine::Widget>("Button_get");
        tap(*get);
        // The button is off as soon as it is tapped, before a reply is waited for, so the same
        // reward cannot be tapped for twice meanwhile.
        EXPECT_FALSE(get->enabled());
        UIManager::GetInstance().Close(UI_TYPE_TASK);
        const eUIType word = isAnswered ? UI_TYPE_ITEM_GET : UI_TYPE_MESSAGE_BOX;
        // The task screen is closed by now, yet the player must still be told: by a message box
        // when the reply stays away, which needs the long wait, or by the reward itself.
        ASSERT_TRUE(live(16, [&] { return isOpen(word); }));
        // The claim must count in both rounds: one reward fewer waits and the client's coins agree
        // with the estate, even where the reply was held back.
        EXPECT_TRUE(live(5, [&] {
            return waiting() == before - 1 &&
                   PlayerModel::GetInstance().GetMyInfo()->llCoin == estate().coins;
        }));
        seconds(1);
        press(word, "Button_ok");
    }
}

TEST_F(TasksTest, TheSignInIsToldWhenItDoesNotComeAndDisturbsNoGame) {
    constexpr std::int16_t kSignIn = 16084;
    std::function<void()> answer;
    server.community.frames.onReply = [&](std::int16_t command, auto send) {
        // Keeps the reply instead of sending it, to be let go later by calling answer. The cast
        // makes both branches void, as the conditional needs.
        command == kSignIn ? void(answer = send) : send();
    };
    press(UI_TYPE_HOME, "ImageTaskClick");
    press(UI_TYPE_TASK, "Button_sign");
    EXPECT_TRUE(live(17, [] { return StoreTest::tip() == textOf("NetTimeOut"); }));

    press(UI_TYPE_TASK, "Button_sign");
    press(UI_TYPE_TASK, "Button_close");
    press(UI_TYPE_HOME, "button_dantiao");
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_CONTROLLER); }));
    // Only now does the held reply go out, with the game screen open. The wait after it gives the
    // reward screen time to appear; without it the check could pass too early.
    answer();
    wait(2);
    EXPECT_FALSE(isOpen(UI_TYPE_LOGIN_REWARD));
}

TEST_F(TasksTest, WhoWritesToAFriendWhomHeHasPassedHasDoneATask) {
    constexpr std::int32_t kShowOff = 2005010009, kShowGame = 2005010008;
    NPlsdkAdapter::Install();
    const auto isDone = [](std::int32_t task) {
        const auto quests = TaskModel::GetInstance().GetQuests().list_astDailyList();
        // A task that is not in the daily list counts as not done, and so does one in any state
        // but QUEST_REWARD_WAITS.
        const auto quest = std::ranges::find(quests, task, &Murnel::CQuestInfoDetail::iQuestID);
        return quest != quests.end() && quest->bQuestState == QUEST_REWARD_WAITS;
    };
    server.community.players.played(uin(), localserver::Mode::TwoPlayers, true, 10);
    RankListManager::GetInstance().refreshRankFromIndex(0, RANK_FRIENDS_WEEK, 100);
    // The condition also acts: whenever it finds the screen closed it tries to open it, until that
    // works or the time is up.
    ASSERT_TRUE(live(8, [] { return isOpen(UI_TYPE_RANK_UP) || openScreen(ways::FriendOvertaken); }));
    seconds(1);
    // The failing share comes first: after a working one the task would be done already, and the
    // failing one could show nothing.
    for (const bool arrives : {false, true}) {
        localSdk().shareWorks = arrives;
        press(UI_TYPE_RANK_UP, "btn_tell");
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        // For the failing share the task must stay undone through the whole wait, not just at its
        // start.
        EXPECT_EQ(live(3, [&] { return isDone(kShowOff); }), arrives);
    }
    EXPECT_FALSE(isDone(kShowGame)) << "he has shown it to nobody else";
}

TEST_F(TasksTest, FromTheGameToThePurse) {
    ASSERT_TRUE(live(8, waits)) << "he has played before, which one of them asks for";
    press(UI_TYPE_HOME, "ImageTaskClick");
    press(UI_TYPE_TASK, "Button_grow");
    take("ListView_grow");
    EXPECT_TRUE(live(5, [] { return !waits(); }));
    press(UI_TYPE_TASK, "Button_close");

    server.community.players.played(uin(), localserver::Mode::TwoPlayers, false, -10);
    server.community.quests.tellProgress(uin());
    ASSERT_TRUE(live(5, waits));
    // Read before the reward is taken, so that the gain can be measured: 1000 coins would have to
    // become 1200.
    const std::int64_t coins = PlayerModel::GetInstance().GetMyInfo()->llCoin;
    press(UI_TYPE_HOME, "ImageTaskClick");
    take("ListView_daily");
    EXPECT_TRUE(live(5, [coins] { return PlayerModel::GetInstance().GetMyInfo()->llCoin == coins + 200; }));
    EXPECT_TRUE(live(5, [] { return !waits(); }));
    press(UI_TYPE_TASK, "Button_sign");
    EXPECT_TRUE(live(5, [] { return isOpen(UI_TYPE_LOGIN_REWARD); }));

    auto& people = server.community.people;
    FriendModel::GetInstance().sendCoin(server.world.people.front().uin);
    ASSERT_TRUE(live(5, [&] { return people.giftsBy(uin()) == 1; }));

    // Tomorrow it can be done again.
    server.community.quests.today = [] { return localserver::SignIn::today() + 1; };
    // With the server's day moved on by one, the new progress must clear the waiting reward and
    // bring the count of gifts from 1 back to 0. After that, one more game makes a reward wait
    // again.
    server.community.quests.tellProgress(uin());
    wait(1);
    EXPECT_FALSE(waits());
    EXPECT_EQ(people.giftsBy(uin()), 0);
    server.community.players.played(uin(), localserver::Mode::TwoPlayers, false, -10);
    server.community.quests.tellProgress(uin());
    EXPECT_TRUE(live(5, waits));
}

}  // namespace
}  // namespace game
