/*
 * Checks the numbers and texts that MakeGameStatisticInfo puts into a record. A FunctionTable
 * stands in for the phone, and its functions read the fixture's fields when they are called, so a
 * test changes version, channel or launchType and then makes another record. Numbers are compared
 * by position, since its place in the list is all that tells what a number means.
 */
#include "hall/stats/reports/StatisticContents.h"

#include "hall/core/TestHall.h"
#include "hall/platform/files/TestFile.h"
#include "host/FunctionTable.h"

namespace SorvGame {
namespace {

using Integers = std::vector<std::int32_t>;

struct StatisticContentsTest : testing::Test, TestHall {
    StatisticContentsTest() {
        add("GetSaveFilePath",
            [folder = std::filesystem::path(TestFile("x")).parent_path().string()] { return folder; });
        add("GetSystemVersion", [] { return std::string("9"); });
        add("GetGameVersion", [this] { return version; });
        add("GetDeviceName", [] { return std::string("phone"); });
        add("GetLaunchType", [this] { return launchType; });
        add("GetHallChid", [this] { return channel; });
        // From here on the hall's questions to the device reach this table. Some of its functions
        // hold this, so the destructor has to take the table away again.
        host::use(phone);
    }
    ~StatisticContentsTest() override { host::use(nullptr); }

    template <class Function>
    void add(const char* name, Function function) {
        phone->add("com/zankgame/SorvSDK/SorvHelper", name, function);
    }
    tagStatisticInfo make(StatisticKind kind, const StatisticMoments& moments = {}) {
        return MakeGameStatisticInfo(hall(), kind, moments);
    }

    std::shared_ptr<host::FunctionTable> phone = std::make_shared<host::FunctionTable>();
    std::string version = "1.2", channel;
    std::int32_t launchType = 1;
};

TEST_F(StatisticContentsTest, TellsHowLongALoginAndARoomTook) {
    // One byte for each part of a version, the first part on top: "9" gives 0x09000000 and "1.2"
    // gives 0x01020000.
    constexpr int kSystem = 0x09000000, kGame = 0x01020000;
    const auto login = make(STATISTIC_LOGIN, {.login = {5000, 6500}});
    EXPECT_EQ(login.integers, Integers({87, 64, kSystem, 0, kGame, 10001, 0, 1500, 5, 6, 0, 0}));
    EXPECT_EQ(login.strings, std::vector<std::string>{"phone"});
    // The end lies 1500 before the begin, so duration() adds 65536 and gives 64036; the last
    // integer is then 1.
    const auto backwards = make(STATISTIC_LOGIN, {.login = {6500, 5000}}).integers;
    EXPECT_EQ(backwards[7], 65536 - 1500);
    EXPECT_EQ(backwards[11], 1);
    EXPECT_EQ(make(STATISTIC_LOGIN, {.isLoginMarked = true}).integers[10], 1);
    for (const bool hasEntered : {false, true}) {
        const auto room = make(STATISTIC_ENTER_ROOM, {.roomEntry = {1, 3}, .hasEnteredRoom = hasEntered});
        EXPECT_EQ(room.integers, Integers({87, 64, kSystem, 0, kGame, 10001, 0, 2, !hasEntered}));
    }
}

TEST_F(StatisticContentsTest, TellsAChangeOfChannelAndVersionOnce) {
    hall().SetChannelID(7);
    const auto changes = [this] {
        const auto integers = make(STATISTIC_MARKET_CHANNEL).integers;
        return std::pair(integers[4], integers[6]);
    };
    // Each call also remembers what it told, so the order counts: the first has nothing to compare
    // with, and tells a new channel but no new version.
    EXPECT_EQ(changes(), std::pair(1, 0));
    EXPECT_EQ(changes(), std::pair(0, 0));
    version = "1.3";
    EXPECT_EQ(changes(), std::pair(0, 1));
    hall().SetChannelID(8);
    EXPECT_EQ(changes(), std::pair(1, 0));
}

TEST_F(StatisticContentsTest, TellsTheFieldsOfTheHallsChannel) {
    using Fields = std::vector<std::string>;
    // An empty field counts in the middle and at the end, but an empty first one gives no fields
    // at all. Of twelve fields the first ten stay, as many as a record may hold.
    const std::pair<const char*, Fields> cases[] = {
        {"a|b", {"a", "b"}},
        {"a||b", {"a", "", "b"}},
        {"a|", {"a", ""}},
        {"", {}},
        {"|a", {}},
        {"1|2|3|4|5|6|7|8|9|10|11|12", {"1", "2", "3", "4", "5", "6", "7", "8", "9", "10"}},
    };
    for (const auto& [text, fields] : cases) {
        channel = text;
        EXPECT_EQ(make(STATISTIC_HALL_CHID).strings, fields) << text;
    }
    launchType = 0;
    EXPECT_TRUE(make(STATISTIC_HALL_CHID).integers.empty());
}

}  // namespace
}  // namespace SorvGame
