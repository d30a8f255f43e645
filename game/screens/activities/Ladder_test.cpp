// The prizes of activities, from tables as they are and as they might come.
#include <gmock/gmock.h>

#include "game/bridge/testing/OnlineTest.h"
#include "game/config/PublishTable.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/tasks/TaskModel.h"
#include "game/screens/activities/ActivityLadder.h"

namespace game {
namespace {

using namespace ZIVOActivity;

// Loads the config and initialises the model before each test. Answers are then handed straight to
// the model, and the tests read the ladders it leads to.
struct LadderTest : OnlineTest {
    LadderTest() {
        ConfigLoadModel::GetInstance().Init();
        model.Init();
    }

    template <class Record>
    void answer(TamboHallCallbackID<Record> id, std::type_identity_t<Record> record,
                std::vector<std::uint8_t> taken = {}) {
        // The key exchange has a count for each prize where the other records have a flag, so the
        // same argument goes into whichever field the record has. The type_identity_t lets a test
        // write the record in braces, since its type is taken from the ID alone.
        if constexpr (requires { record.szExchangeTimes; })
            record.set_szExchangeTimes(taken);
        else
            record.set_szGetPrizeFlag(taken);
        model.OnCommandDataRecv({id, record});
    }
    // The rungs from above, each by its number and its state.
    static std::string rungs(int kind) {
        // The state picks a character by its number, from 0 for '.' to 5 for '*'. "2.0*1*" is
        // prize 2 in state 0, then prizes 0 and 1 in state 5.
        std::string all;
        for (const ActivityRung& rung : ladderOf(kind).rungs)
            all += std::to_string(rung.prize) + std::string(1, ".>+-x*"[rung.state]);
        return all;
    }

    ActivityModel& model = ActivityModel::GetInstance();
};

TEST_F(LadderTest, WhatWasTakenSinksAndWhatIsReachedCanBeTaken) {
    const struct {
        std::int16_t days;
        std::vector<std::uint8_t> taken;
        const char* rungs;
    } logins[] = {{2, {}, "0.1.2."}, {6, {}, "0+1+2."}, {7, {1, 1}, "2.0*1*"}, {9, {1, 0, 1}, "1+0*2*"}};
    // Six days reach the first two prizes, nine all three. With the flags 1, 0, 1 prize 1 moves to
    // the front, while 0 and 2 sink behind it in their old order.
    for (const auto& [days, taken, expected] : logins) {
        answer(SC_TAMBOHALL_ACC_LOGIN_ACTIVITY, {.nAccLoginDays = days}, taken);
        EXPECT_EQ(rungs(ACTIVITY_ACC_LOGIN), expected) << days;
    }
    answer(SC_TAMBOHALL_VIP_LEVEL_ACTIVITY, {.nMaxVipLvl = 15}, {1});
    EXPECT_EQ(rungs(ACTIVITY_VIP_LEVEL), "1+2+3+4+0*");

    // The charge ladders mark a prize that is still out of reach with '>', where the login ladder
    // has '.'.
    answer(SC_TAMBOHALL_CHARGE_ACTIVITY, {.iTotalPay = 30}, {1});
    EXPECT_EQ(rungs(ACTIVITY_CHARGE), "1+2>0*");
    answer(SC_TAMBOHALL_LIMIT_TOTAL_CHARGE_ACTIVITY, {.iTotalPay = 98}, {1, 2});
    EXPECT_EQ(rungs(ACTIVITY_LIMIT_TOTAL_CHARGE), "1+2+3>0*") << "a 2 doesn't mean taken, nor does nothing";
    EXPECT_EQ(ladderOf(ACTIVITY_LIMIT_TOTAL_CHARGE).reached, "98元");
}

TEST_F(LadderTest, AnExchangeTakesEnoughKeysAndTurnsLeft) {
    // Prize 1 costs 2 keys and was taken once out of five times, so 3 keys are enough for it.
    // Prizes 0 and 2, taken 10 and 3 times, have no turns left and sink to the end. The answer has
    // no count for 3 and 4, which come between as '-'.
    answer(SC_TAMBOHALL_KEY_EXCHANGE_ACTIVITY, {.iKeyCount = 3}, {10, 1, 3});
    EXPECT_EQ(rungs(ACTIVITY_KEY_EXCHANGE), "1+3-4-0x2x");
    const ActivityRung first = ladderOf(ACTIVITY_KEY_EXCHANGE).rungs.front();
    EXPECT_EQ(first.text, "已兑换1/5次");
    EXPECT_EQ(first.keys->count, 2);
}

TEST_F(LadderTest, TasksAreDoneThenPaidFor) {
    Murnel::CRspGetQuestInfoPara quests{.iResult = 0};
    const auto add = [&quests](std::int32_t id, std::uint8_t state) {
        auto& quest = quests.add_astActivityList();
        // The condition is added after this assignment, which replaces the whole quest and would
        // wipe it out.
        quest = {.iQuestID = id, .bQuestState = state};
        quest.add_astCondList() = {.iExpectNum = 5, .iFinishedNum = 3};
    };
    // A rung of tasks has its quest's ID as its number. State 2 comes out as '+' and state 3 as
    // '*', below the rest; the rung whose quest wasn't sent keeps the number 0. The text takes 3/5
    // from the condition, but a finished rung has none.
    add(2005050001, 3);
    add(2005050002, 2);
    TaskModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_TASK_LIST, quests});
    EXPECT_EQ(rungs(ACTIVITY_TASK), "2005050002+0>2005050001*") << "the third has not come";
    EXPECT_EQ(ladderOf(ACTIVITY_TASK).rungs[0].text, "获胜3局：3/5");
    EXPECT_EQ(ladderOf(ACTIVITY_TASK).rungs[1].text, "");
}

// --- tables that the operators might send

std::string list(int count, int room, int value) {
    // The count is written as given, whatever the room: list(6, 5, 1) claims six values and holds
    // five. The tests of damaged tables rely on that.
    std::string bytes = numberBytes(count);
    for (int i = 0; i < room; ++i) bytes += numberBytes(value);
    return bytes;
}

struct TableTest : LadderTest {
    // Without this, the next test would still find the tables published here.
    ~TableTest() override { withdrawTables(); }

    // One activity with lists of such lengths. Whoever counts beyond a list's room gets what lies behind it.
    static void publish(int kind, int costs, int limits, int packages, std::size_t missing = 0) {
        // The parts must add up to the row size told to publishTable. With numbers of four bytes
        // that is 4 + 6168 + 24 + 24 + 44 + 4 = 6268. The last number is the group of tasks, 0 for
        // none.
        std::string row = numberBytes(kind) + std::string(6168, '\0') + list(costs, 5, 1) +
                          list(limits, 5, 1) + list(packages, 10, 101) + numberBytes(0);
        // Cuts bytes off the end, while the size told below stays 6268.
        row.resize(row.size() - missing);
        publishTable("ActivityCfg.bytes", 6268, {row});
    }
};

TEST_F(TableTest, ThereAreAsManyPrizesAsPackagesAndFiveAtMost) {
    const struct {
        int costs, limits, packages, rungs;
    } cases[] = {{0, 5, 0, 0}, {0, 3, 2, 2}, {0, 3, 3, 3}, {0, 5, 8, 5}, {0, 2, 5, 2}};
    // The shorter of limits and packages decides: 3 and 2 give 2 rungs, 2 and 5 give 2, and 5 and
    // 8 give 5. The charge ladder doesn't mind that there are no costs.
    for (const auto& [costs, limits, packages, count] : cases) {
        publish(ACTIVITY_CHARGE, costs, limits, packages);
        answer(SC_TAMBOHALL_CHARGE_ACTIVITY, {.iTotalPay = 1000});
        EXPECT_EQ(ladderOf(ACTIVITY_CHARGE).rungs.size(), count) << packages << " packages";
    }
    // For the key exchange the costs count too: 4 costs, 5 limits and 10 packages make 4 rungs.
    publish(ACTIVITY_KEY_EXCHANGE, 4, 5, 10);
    EXPECT_EQ(ladderOf(ACTIVITY_KEY_EXCHANGE).rungs.size(), 4);
}

TEST_F(TableTest, OnlyPrizesForVipLevelsCostCoupons) {
    // Both kinds get the same row with a cost of 1, so the difference in coupons comes from the
    // kind alone.
    for (const auto& [kind, coupons] : {std::pair{ACTIVITY_VIP_LEVEL, 1}, {ACTIVITY_CHARGE, 0}}) {
        publish(kind, 1, 1, 1);
        EXPECT_EQ(ladderOf(kind).rungs.at(0).coupons, coupons) << kind;
    }
}

TEST_F(TableTest, AnyNumberOfActivitiesMayHaveTasks) {
    // All six rows name the same group, so the single quest sent below has to appear as a rung of
    // each.
    constexpr int kKinds[] = {13, 16, 18, 30, 31, 32}, kGroup = 1;
    std::vector<std::string> rows;
    for (const int kind : kKinds)
        rows.push_back(numberBytes(kind) + std::string(6168, '\0') + list(0, 5, 0) + list(0, 5, 0) +
                       list(1, 10, 0) + numberBytes(kGroup));
    publishTable("ActivityCfg.bytes", 6268, rows);
    Murnel::CRspGetQuestInfoPara quests{.iResult = 0};
    quests.add_astActivityList() = {.iQuestID = 2005050001, .bQuestState = 2};
    TaskModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_TASK_LIST, quests});
    for (const int kind : kKinds) EXPECT_EQ(rungs(kind), "2005050001+") << kind;
}

TEST_F(TableTest, ADamagedTableLeavesTheOneBefore) {
    const auto packages = [] {
        return ActivityModel::GetInstance().GetActivityCfg(ACTIVITY_CHARGE).packages.size();
    };
    // The good table has 2 packages and each bad one claims 1 or 11, so a bad one that got in
    // would show in the size. The faults are 6 costs in a room for 5, a negative count, 11
    // packages in a room for 10, and a row 10 bytes short.
    publish(ACTIVITY_CHARGE, 0, 2, 2);
    EXPECT_EQ(packages(), 2);
    publish(ACTIVITY_CHARGE, 6, 1, 1);
    EXPECT_EQ(packages(), 2);
    publish(ACTIVITY_CHARGE, -1, 1, 1);
    EXPECT_EQ(packages(), 2);
    publish(ACTIVITY_CHARGE, 0, 1, 11);
    EXPECT_EQ(packages(), 2);
    publish(ACTIVITY_CHARGE, 0, 1, 1, 10);
    EXPECT_EQ(packages(), 2) << "the end is missing";
}

}  // namespace
}  // namespace game
