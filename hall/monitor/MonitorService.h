// The request monitor: how long the servers take to answer, and what they answer. The hall's links tell it what leaves and
// what comes (hall/protocol/MessageWatch.h); it hands a record of each exchange to the app (MonitorAdapter.h).
//
//     Monitor::InitKRBStatisticReport(false, 87, "V1_AND_ZOZUV_");     // from now on it measures
//     auto& monitor = Monitor::GetMonitorServiceInstance();
//     monitor.BeginMonitorEvent(15803, {.sequence = 1, .requestSize = 90, .port = 8000});
//     monitor.EndMonitorEvent(15803, 60, 0, "SitDown Rsp: ...");
//
// Only a few requests count, those by which a player gets to his game. All this is for the engine's thread.
#pragma once

#include <list>
#include <optional>
#include <vector>

#include "hall/monitor/MonitorAdapter.h"

namespace Monitor {

struct CMonitorConfig {
    std::int32_t appId = 0;
    std::int32_t reportInterval = 600'000;  // milliseconds
    std::int32_t sampleRate = 20;
    std::int32_t countLimit = 50;
    bool isTest = false;
    std::string qua{}, releaseVersion{}, buildVersion{};  // QUA: how the makers name this client
    std::string device{}, deviceInfo{};
};

enum class MonitorAccountType { OpenId = 1, ZankPc = 2 };

class CMonitorService {
public:
    struct Request {
        std::uint64_t sequence = 0;
        std::int32_t requestSize = 0;
        std::string ip{};
        std::int32_t port = 0;
        std::string apn{};
        std::string message{};
    };

    void Startup(const CMonitorConfig& config);
    void Shutdown();  // measures no more

    // Answers that came before anybody was logged in are reported now, as his.
    void SetUIN(std::uint32_t uin, MonitorAccountType type);
    void UpdateFrequency(std::int32_t frequency) { adapter_.SetSampleRate(frequency); }
    void EnableReport(bool isEnabled) { reports_ = isEnabled; }  // what it measures otherwise goes nowhere

    // The name under which a command is measured; null when it is not.
    const char* LookupEventTable(int command) const;

    // The oldest request of its name is the one that ends. False when there is none.
    bool BeginMonitorEvent(int command, Request request);
    bool BeginMonitorEvent(const std::string& name, Request request);
    bool EndMonitorEvent(int command, std::int32_t responseSize, std::int32_t result,
                         std::string_view detail);
    bool EndMonitorEvent(const std::string& name, std::int32_t responseSize, std::int32_t result,
                         std::string_view detail);

private:
    struct CMonitorTask {
        MonitorRecord record;
        std::uint64_t begun;  // of the uptime
    };

    void forgetUnanswered();

    CMonitorAdapter adapter_;
    bool isOn_ = false, reports_ = true;
    std::int64_t uin_ = 0;
    std::list<CMonitorTask> open_;       // oldest first
    std::vector<MonitorRecord> parked_;  // until somebody is logged in
};

CMonitorService& GetMonitorServiceInstance();

// Starts it for this program. In a test every request is reported at once. Without a prefix nothing happens.
void InitKRBStatisticReport(bool isTest, std::int32_t appId, std::optional<std::string> quaPrefix);

}  // namespace Monitor
