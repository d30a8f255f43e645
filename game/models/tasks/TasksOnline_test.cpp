// From a game at the local servers to the reward in the player's purse.
#include <gtest/gtest.h>

#include "engine/ui/Ui.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/models/tasks/TaskModel.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Items.h"

namespace game {
namespace {

constexpr std::uint32_t kMe = 10001;
constexpr std::int32_t kWarmUp = 2005010001, kTwoPlayers = 2005010002, kThreeWins = 2005010004;

// The games are played on the servers' side by `win`, the rewards are claimed through the client
// by `claim`, and the tests compare what both then know.
struct TasksOnlineTest : OnlineTest {
    TasksOnlineTest() {
        UIManager::GetInstance().EnterScene(open());
        // Takes the place of the window for received items, so `prizes` holds what
        // `OnGetTaskReward` wanted to show.
        addScreen(ways::ItemsReceived, [this](const ReceivedItems& received) {
            prizes = received.items;
            return true;
        });
        PlayerModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        tasks.Init();
        RankListManager::GetInstance().Init();
        logIn("lurvi-ming");
    }
    int stateOf(std::int32_t id) const {
        const auto quests = tasks.GetQuests().list_astDailyList();
        const auto quest = std::ranges::find(quests, id, &Murnel::CQuestInfoDetail::iQuestID);
        // 0 is no `QuestState`: the task isn't listed, perhaps because no list has come yet.
        return quest == quests.end() ? 0 : quest->bQuestState;
    }
    // The first call enters the game at the server, the second has it send the client the tasks
    // that have changed.
    void win(localserver::Mode mode) {
        server.community.players.played(kMe, mode, true, 10);
        server.community.quests.tellProgress(kMe);
    }
    // What it brings: one thing, or nothing.
    ItemCount claim(std::int32_t id) {
        // A claim that fails opens no window, and without this the prize of the claim before would
        // be returned again.
        prizes.clear();
        tasks.ReqGetTaskReward(id);
        EXPECT_TRUE(stepUntil([&] { return !tasks.IsClaiming(); }));
        EXPECT_LE(prizes.size(), 1u);
        return prizes.empty() ? ItemCount() : prizes.front();
    }
    // Empty when no message box is open.
    static std::string box() {
        auto* open = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        return open ? engine::textOf(open->find("Text_tips")) : "";
    }
    TaskModel& tasks = TaskModel::GetInstance();
    std::vector<ItemCount> prizes;
};

TEST_F(TasksOnlineTest, AGameBringsARewardOnce) {
    ASSERT_TRUE(
        stepUntil([&] { return server.community.hasHeard(localserver::CommunityServer::kEndOfGreeting); }));
    tasks.ReqGetTaskList();
    ASSERT_TRUE(stepUntil([&] { return stateOf(kWarmUp) == QUEST_RUNNING; }));
    // Nothing asks for the list between here and the wait, so the new state has to come through
    // `OnNotifyTaskUpdate`.
    win(localserver::Mode::Flip);
    ASSERT_TRUE(stepUntil([&] { return stateOf(kWarmUp) == QUEST_REWARD_WAITS; })) << "without being asked";
    EXPECT_EQ(stateOf(kTwoPlayers), QUEST_RUNNING) << "it was another game";

    // Noted before the first claim: a sum of exactly 200 more at the end shows that neither the
    // early claim nor the repeated one was paid.
    const std::int64_t coins = server.community.property.of(kMe).coins;
    EXPECT_EQ(claim(kTwoPlayers).count, 0);
    EXPECT_EQ(box(), "您还没有达到领取条件，达成后再来领取吧。");
    EXPECT_EQ(claim(kWarmUp).count, 200);
    // `IsClaiming` ends with the answer to the claim, but the state changes only with the list
    // that is asked for after it, hence one more wait.
    EXPECT_TRUE(stepUntil([&] { return stateOf(kWarmUp) == QUEST_REWARD_TAKEN; }));
    EXPECT_EQ(claim(kWarmUp).count, 0);
    EXPECT_EQ(box(), "这份奖励您已经领取过了。");
    EXPECT_EQ(server.community.property.of(kMe).coins, coins + 200);
    // The server's purse is right at once; the client's follows when the news of it arrives.
    EXPECT_TRUE(stepUntil([&] {
        const auto* me = PlayerModel::GetInstance().GetMyInfo();
        return me && me->llCoin == coins + 200;
    }));

    // With the flip game from above these make three victories. The claim needn't wait for the
    // client to learn of them, as the server decides by its own count.
    win(localserver::Mode::TwoPlayers);
    win(localserver::Mode::TwoPlayers);
    EXPECT_EQ(claim(kThreeWins).id, 2099010001) << "which is drawn";
}

TEST_F(TasksOnlineTest, WhatOnlyTheClientKnowsIsCountedToo) {
    constexpr std::int32_t kInvited = 2005010007, kShown = 2005010008;
    ASSERT_TRUE(stepUntil([&] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));
    // No game is played here, so the report alone must finish the task. The other one stays as it
    // was, since it waits for 35.
    tasks.NotifyInviteFriend(32);
    // Asked for after the report, so that the answer can already count it.
    tasks.ReqGetTaskList();
    ASSERT_TRUE(stepUntil([&] { return stateOf(kInvited) == QUEST_REWARD_WAITS; }));
    EXPECT_EQ(stateOf(kShown), QUEST_RUNNING);
}

TEST_F(TasksOnlineTest, TheFirstTasksOfADayBringVipPlayersMore) {
    ASSERT_TRUE(stepUntil([&] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));
    server.community.players.career.vipLevel = 3;  // for whom one task does
    win(localserver::Mode::TwoPlayers);
    // Twice the 200 that the same task brings in `AGameBringsARewardOnce`, where no level is set.
    EXPECT_EQ(claim(kWarmUp).count, 400);
    EXPECT_EQ(claim(kTwoPlayers).count, 300);
}

TEST_F(TasksOnlineTest, EveryVictoryPassesAFriend) {
    ASSERT_TRUE(stepUntil([&] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));
    auto& ranks = RankListManager::GetInstance();
    // Forgetting first makes the wait one for a fresh answer; a place left from the call before
    // would end it at once.
    const auto place = [&](std::int32_t list) {
        ranks.forgetPlayer();
        ranks.refreshRankFromIndex(0, list, 100);
        EXPECT_TRUE(stepUntil([&] { return ranks.GetRelationRankData(list).myPlace > 0; }));
        return ranks.GetRelationRankData(list).myPlace;
    };
    // There are as many places as players in the local world, so he starts at the very end.
    const int last = int(server.world.players.size());
    EXPECT_EQ(place(RANK_FRIENDS_WEEK), last);
    // One place for each victory: from `last` to `last - 1`, then to `last - 2`.
    for (int wins = 1; wins <= 2; ++wins) {
        server.community.players.played(kMe, localserver::Mode::FourPlayers, true, 10);
        EXPECT_EQ(place(RANK_FRIENDS_WEEK), last - wins);
    }
    EXPECT_EQ(place(RANK_FRIENDS_FLIP_WEEK), last) << "that is another list";

    constexpr std::uint32_t kGang = 3000000001;  // what is known of those on the lists
    // What is known of a player comes apart from the list, so it is waited for; a level above 0
    // shows that it is there.
    ASSERT_TRUE(stepUntil([] {
        const PlayerOnlineInfo* friendly = PlayerModel::GetInstance().GetPlayerInfo(kGang);
        return friendly && friendly->iLevel > 0;
    }));
    const auto away = clocks::seconds() - PlayerModel::GetInstance().GetPlayerInfo(kGang)->iLastOfflineTime;
    // Whole hours: anything from 3600 to 7199 seconds gives 1, so the time that the test itself
    // takes doesn't matter.
    EXPECT_EQ(away / 3600, 1);
}

}  // namespace
}  // namespace game
