/*
 * Runs the collector in a whole hall against a local server, and looks at what arrives there and
 * what lies in storage. Time moves only as the tests say: step and stepUntil let messages pass,
 * and advancing the timers by 60 seconds brings on the collector's next retry. Destroying the hall
 * makes the collector store what it still holds, and a new hall reads it back.
 */
#include "hall/stats/reports/StatisticInfoCollector.h"

#include <gmock/gmock.h>

#include "hall/stats/reports/StatisticInfoStorage.h"
#include "host/FunctionTable.h"
#include "localserver/testing/LocalHall.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;

struct StatisticInfoCollectorTest : testing::Test {
    // The part is asked for at once, so that it already listens when a test logs in.
    StatisticInfoCollectorTest() { phone.hall().part<CStatisticInfoCollector>(); }

    CStatisticInfoCollector& statistics() { return phone.hall().part<CStatisticInfoCollector>(); }
    // Uses the overload for finished records, which queues without starting to send.
    void report(int number) { statistics().ReportStatisticInfo({.reportId = 20005, .integers = {number}}); }
    std::vector<std::int32_t> kinds() const {
        std::vector<std::int32_t> kinds;
        for (const auto& report : server.statistics.reports) kinds.push_back(report.kind);
        return kinds;
    }
    bool arrived(std::size_t count) {
        return phone.stepUntil([&] { return server.statistics.reports.size() >= count; });
    }

    localserver::LocalServer server;
    localserver::LocalHall phone{server};
};

TEST_F(StatisticInfoCollectorTest, TheServerHearsOfLoginsAndRooms) {
    phone.logIn("lurvi-ming");
    ASSERT_TRUE(arrived(2));
    statistics().OnEndEnterRoom(true);  // it never began
    statistics().OnBeginEnterRoom();
    statistics().OnEndEnterRoom(false);
    ASSERT_TRUE(arrived(3));
    EXPECT_THAT(kinds(), ElementsAre(20002, 20006, 20003));
    EXPECT_EQ(server.statistics.reports[2].integers.back(), 1) << "he was refused";
    EXPECT_EQ(server.statistics.reports[2].uin, phone.hall().GetUIN());

    // The refusal clears the begin of the login, so the success after it reports nothing.
    phone.login().OnAuthBegin();
    phone.login().OnAuthFailure();
    phone.login().OnAuthSuccess();  // of a login that nobody saw begin
    // This record marks the end: as it arrives fourth, nothing was sent for the login or for the
    // room that never began.
    statistics().ReportStatisticInfo(STATISTIC_IN_GAME);
    ASSERT_TRUE(arrived(4));
    EXPECT_THAT(kinds(), ElementsAre(20002, 20006, 20003, 20005));
    EXPECT_THAT(server.refusals, ElementsAre());
}

TEST_F(StatisticInfoCollectorTest, NothingIsLostThatCouldNotBeSent) {
    for (int i = 0; i < 9; ++i) report(i);
    statistics().StartSendReportInfo();  // nobody is logged in yet, so the link takes nothing
    for (int i = 0; i < 50; ++i) phone.step();
    // Long enough for the retry to come round, and for the 10 seconds of a connection attempt to
    // run out.
    phone.timers.advance(60s);
    phone.logIn("lurvi-ming");
    ASSERT_TRUE(arrived(6));
    phone.timers.advance(60s);
    // Nine records and the two of the login make 11, still within the twelve that may wait. Six
    // fill the first message, and the other five need the next retry.
    ASSERT_TRUE(arrived(11));
    EXPECT_EQ(server.statistics.sizes[0], 6u);
    for (int i = 0; i < 9; ++i) EXPECT_THAT(server.statistics.reports[i].integers, ElementsAre(i));
    EXPECT_THAT(server.refusals, ElementsAre());
}

TEST_F(StatisticInfoCollectorTest, TheNewestWaitForTheNextStart) {
    for (int i = 0; i < 13; ++i) report(i);
    phone.tamboHall.reset();
    const auto stored = CStatisticInfoStorage().ReadStatisticInfo();
    // Of 0 to 12 the queue has already dropped 0, and storage takes the newest seven of the rest,
    // 12 down to 6.
    ASSERT_EQ(stored.size(), 7u);
    EXPECT_EQ(stored.front().integers[0], 12);
    EXPECT_EQ(stored.back().integers[0], 6);

    // Reading has emptied the file, so the records are put back for the next hall to find.
    CStatisticInfoStorage().WriteStatisticInfo(1, stored);
    const auto file = phone.folder / "SIStorg.dat";
    phone.tamboHall = MakeTamboHall(87, phone.timers);
    statistics();
    EXPECT_EQ(std::filesystem::file_size(file), 0u);
    phone.tamboHall.reset();
    EXPECT_EQ(CStatisticInfoStorage().ReadStatisticInfo().size(), 7u);
}

TEST_F(StatisticInfoCollectorTest, ALaunchByTheHallsAppIsToldOnceInAProcess) {
    // Takes the device's table out, so that a function can be added, and puts it back below.
    const auto device = std::static_pointer_cast<host::FunctionTable>(host::use(nullptr));
    device->add("com/zankgame/SorvSDK/SorvHelper", "GetLaunchType", [] { return std::int32_t(1); });
    host::use(device);
    // The flag outlives halls and tests, so an earlier login in this process may have set it.
    CStatisticInfoCollector::IsLaunchTold() = false;
    for (int halls = 0; halls < 2; ++halls) {
        statistics();
        phone.login().OnAuthBegin();
        // The first hall stores its record and the second reads it, adds none and stores it again.
        // Were the launch told twice, two would lie there.
        phone.tamboHall.reset();
        if (halls == 0) phone.tamboHall = MakeTamboHall(87, phone.timers);
    }
    const auto stored = CStatisticInfoStorage().ReadStatisticInfo();
    ASSERT_EQ(stored.size(), 1u);
    EXPECT_EQ(stored[0].reportId, STATISTIC_HALL_CHID);
}

TEST_F(StatisticInfoCollectorTest, OnlyWhatIsWantedIsKept) {
    const tagStatisticInfo unwanted{.reportId = 20007};
    EXPECT_TRUE(statistics().ReportStatisticInfo(unwanted)) << "nobody knows yet";
    // From here on the collector has settings, which do not name 20007 among the wanted kinds.
    statistics().StartSendReportInfo();
    EXPECT_FALSE(statistics().ReportStatisticInfo(unwanted));
}

}  // namespace
}  // namespace SorvGame
