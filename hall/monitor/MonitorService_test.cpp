#include "hall/monitor/MonitorService.h"

#include <gmock/gmock.h>

#include "clocks/TestClock.h"
#include "hall/log/Log.h"
#include "host/FunctionTable.h"
#include "host/testing/HeardLog.h"

namespace Monitor {
namespace {

using namespace std::chrono_literals;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

constexpr std::string_view kClass = "com/zankgame/SorvSDK/MonitorReport";

// The table's functions hold `this`, so the destructor takes the table out of use before the lists
// they write to are gone.
struct MonitorTest : testing::Test {
    MonitorTest() {
        java->add(kClass, "ReportData",
                  [this](const std::string& event, std::int32_t sequence, std::int32_t error,
                         const std::string& apn, std::int32_t cost, std::int32_t asked, std::int32_t answered,
                         const std::string& sdk, const std::string& ip, std::int32_t port,
                         const std::string& message, std::int32_t isTest, std::int64_t uin) {
                      std::ostringstream line;
                      // Texts come first, each closed by a bar, then the numbers, each followed by
                      // a blank. This is not the order of the parameters, and expected lines end
                      // in a blank.
                      for (const auto& text : {event, apn, sdk, ip, message}) line << text << '|';
                      for (std::int64_t number : std::initializer_list<std::int64_t>{
                               sequence, error, cost, asked, answered, port, isTest, uin})
                          line << number << ' ';
                      reports.push_back(line.str());
                  });
        java->add(kClass, "SetSampleRate", [this](std::int32_t rate) { rates.push_back(rate); });
        host::use(java);
    }
    ~MonitorTest() override { host::use(nullptr); }

    bool begin(std::uint64_t sequence) {
        // Filled by position: sequence, request size, address, port, network, message. Reordering
        // the fields of `Request` would change what this means.
        return monitor.BeginMonitorEvent(15803, {sequence, 90, "", 8000, "Wifi", "Q "});
    }
    bool end(std::int32_t result) { return monitor.EndMonitorEvent(15803, 60, result, "A"); }

    const std::shared_ptr<host::FunctionTable> java = std::make_shared<host::FunctionTable>();
    clocks::TestClock clock;
    std::vector<std::string> reports;
    std::vector<std::int32_t> rates;
    const host::HeardLog log;
    CMonitorService monitor;
};

// Sequence 1 begins at 0 ms and 2 at 100; the answers both come at 150, giving costs of 150 and
// 50. The account type changes between them, yet both report 70000, the number held when they
// began.
TEST_F(MonitorTest, MeasuresTheOldestRequestOfItsName) {
    EXPECT_FALSE(begin(1)) << "not started";
    monitor.Startup({.isTest = true});
    EXPECT_THAT(rates, ElementsAre(20, 1));
    monitor.SetUIN(7, MonitorAccountType::OpenId);
    begin(1);
    clock += 100ms;
    begin(2);
    clock += 50ms;
    EXPECT_TRUE(end(0));
    monitor.SetUIN(7, MonitorAccountType::ZankPc);
    EXPECT_TRUE(end(-5));
    EXPECT_FALSE(end(0)) << "no request";
    EXPECT_FALSE(monitor.EndMonitorEvent(9999, 1, 0, ""));
    EXPECT_THAT(reports, ElementsAre("SitDown_15803|Wifi|1.0.0||Q A|1 0 150 90 60 8000 1 70000 ",
                                     "SitDown_15803|Wifi|1.0.0||Q A|2 -5 50 90 60 8000 1 70000 "));
}

TEST_F(MonitorTest, TheAccountGoesToTheMakersAndIntoNoLog) {
    std::string lines;
    hall::setLogSink([&](const hall::LogEntry& entry) { lines.append(entry.text).append("\n"); });
    monitor.Startup({});
    monitor.SetUIN(7, MonitorAccountType::OpenId);
    monitor.BeginMonitorEvent(15801, {.message = "UIN:7, OpenID:secret, AccountType:2"});
    EXPECT_TRUE(monitor.EndMonitorEvent(15801, 60, 0, ""));
    hall::setLogSink({});
    EXPECT_THAT(reports, ElementsAre(HasSubstr("UIN:7, OpenID:secret, AccountType:2")));
    // The log keeps the fields on both sides of the OpenID and loses just that one, while the
    // report above has the message whole.
    EXPECT_THAT(lines, AllOf(HasSubstr("UIN:7, AccountType:2"), Not(HasSubstr("secret"))));
}

// At 15,001 ms the first request is past its time, so its answer finds nothing. Had it stayed in
// the list, the next answer would be charged to sequence 1 instead of giving 2 a cost of 30.
TEST_F(MonitorTest, WhatStaysUnansweredDoesNotSpoilTheNext) {
    monitor.Startup({});
    monitor.SetUIN(7, MonitorAccountType::ZankPc);
    begin(1);
    clock += 15'001ms;
    EXPECT_FALSE(end(0));
    begin(2);
    clock += 30ms;
    EXPECT_TRUE(end(0));
    EXPECT_THAT(reports, ElementsAre(HasSubstr("|2 0 30 ")));
}

TEST_F(MonitorTest, AnswersBeforeTheLoginAreReportedWithIt) {
    monitor.Startup({});
    for (const bool isEnabled : {true, false}) {
        monitor.SetUIN(0, MonitorAccountType::OpenId);
        monitor.EnableReport(isEnabled);
        begin(1);
        end(0);
        EXPECT_TRUE(reports.empty());
        // The second login must add nothing, as the first has emptied the parked records. In the
        // round with reports off they are dropped at the first login.
        for (int login = 0; login < 2; ++login) monitor.SetUIN(7, MonitorAccountType::OpenId);
        EXPECT_EQ(std::exchange(reports, {}).size(), isEnabled ? 1u : 0u);
    }
}

TEST_F(MonitorTest, LivesWithoutTheJavaClass) {
    // Undoes what the fixture set up. The end still returns true, because the result tells whether
    // a request was matched, not whether its report arrived.
    host::use(nullptr);
    monitor.Startup({});
    monitor.SetUIN(7, MonitorAccountType::OpenId);
    begin(1);
    EXPECT_TRUE(end(0));
    EXPECT_THAT(log.text(), HasSubstr("call java ReportDataJNI error\n"));
}

}  // namespace
}  // namespace Monitor
