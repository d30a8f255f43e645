/*
 * Checks the order in which `CXModelManager` calls its models, which of them it leaves out, and
 * when the daily refresh comes. Each place gets a model that writes its name into a shared list,
 * with a sign or word in front for everything but `Update`. A test clock sets the time, so a tick
 * at a chosen second can be repeated.
 */
#include "game/shell/models/CXModelManager.h"

#include <gmock/gmock.h>

#include <deque>

#include "clocks/TestClock.h"

namespace game {
namespace {

using testing::ElementsAreArray;

// In the order of `ModelPlace`, since the index of a name is used as its place.
constexpr const char* kNames[] = {"Player",
                                  "ReviewData",
                                  "Login",
                                  "LoginReward",
                                  "Item",
                                  "Task",
                                  "SelectField",
                                  "GameResult",
                                  "Game",
                                  "Mail",
                                  "MyPropertyStore",
                                  "Newbie",
                                  "Ranks",
                                  "Friend",
                                  "Activity",
                                  "Layout",
                                  "FFNewbie",
                                  "Time",
                                  "Match"};

using Calls = std::vector<std::string>;

struct Model : CXModelBase {
    Model(Calls& calls, std::string name) : calls_(calls), name_(std::move(name)) {}
    void Init() override { calls_.push_back("+" + name_); }
    void Destroy() override { calls_.push_back("-" + name_); }
    void Update() override { calls_.push_back(name_); }
    void forgetPlayer() override { calls_.push_back("forget " + name_); }

private:
    Calls& calls_;
    std::string name_;
};

struct ModelsTest : testing::Test {
    ModelsTest() {
        // The accessors keep references to the models. A deque leaves its elements where they are
        // when it grows at the end, while a vector could move them.
        for (std::size_t i = 0; i < std::size(kNames); ++i)
            manager.Place(
                ModelPlace(i), [&model = models.emplace_back(calls, kNames[i])]() -> auto& { return model; });
    }

    // Local time, `day` days after the first of a month.
    Calls at(int day, int hour, int minute, int second) {
        std::tm when{};
        // The year counts from 1900, so 126 is 2026, and the month stays 0, January: `at(1, 0, 0,
        // 8)` is 2 January, eight seconds after midnight.
        when.tm_year = 126, when.tm_mday = 1 + day, when.tm_hour = hour, when.tm_min = minute,
        when.tm_sec = second;
        // Leaves it to `mktime` to find out whether summer time applies.
        when.tm_isdst = -1;
        clock.set(std::int64_t(std::mktime(&when)) * 1000);
        // Only what this one tick calls is returned.
        calls.clear();
        manager.Update();
        return calls;
    }

    clocks::TestClock clock;
    Calls calls;
    std::deque<Model> models;
    CXModelManager manager;
};

TEST_F(ModelsTest, StartRestartAndRefreshInTheirOrders) {
    manager.Init();
    Calls all;
    for (const char* name : kNames) all.push_back(std::string("+") + name);
    EXPECT_EQ(calls, all);

    calls.clear();
    manager.Destroy();
    // "GameResult" and "Match" are missing, because they keep their subscriptions over a restart.
    EXPECT_THAT(calls, ElementsAreArray({"-Player", "-ReviewData", "-Login", "-LoginReward", "-Item", "-Task",
                                         "-SelectField", "-Game", "-Mail", "-MyPropertyStore", "-Newbie",
                                         "-Ranks", "-Friend", "-Activity", "-Layout", "-FFNewbie", "-Time"}));

    at(0, 12, 0, 0);
    // The refresh has an order of its own: Activity comes before Friend here, and Ranks,
    // GameResult, Time and Match are left out.
    EXPECT_THAT(at(1, 12, 0, 0), ElementsAreArray({"Player", "ReviewData", "Login", "LoginReward", "Item",
                                                   "Task", "SelectField", "Game", "Mail", "MyPropertyStore",
                                                   "Newbie", "Activity", "Friend", "Layout", "FFNewbie"}));
}

TEST_F(ModelsTest, AllForgetThePlayer) {
    // Works without `Init`, and reaches the two models that `Destroy` passes over as well.
    manager.forgetPlayer();
    Calls all;
    for (const char* name : kNames) all.push_back(std::string("forget ") + name);
    EXPECT_EQ(calls, all);
}

TEST_F(ModelsTest, RefreshOnceADaySoonAfterMidnight) {
    EXPECT_TRUE(at(0, 23, 59, 59).empty()) << "the first tick only takes note of the day";
    // The manager draws its limit, from 3 to 7 seconds, anew at each tick. Second 2 is below any
    // draw, hence the fifty tries, and second 8 is above any.
    for (int draw = 0; draw < 50; ++draw) EXPECT_TRUE(at(1, 0, 0, 2).empty());
    EXPECT_FALSE(at(1, 0, 0, 8).empty());
    EXPECT_TRUE(at(1, 0, 0, 9).empty());
    EXPECT_TRUE(at(1, 23, 0, 0).empty());
    EXPECT_FALSE(at(2, 0, 0, 8).empty());
}

}  // namespace
}  // namespace game
