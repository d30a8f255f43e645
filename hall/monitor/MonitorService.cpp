/*
 * Times chosen requests and hands a record of each answered one to the adapter. A begun request
 * waits in `open_` with its start time; the matching end takes it out, adds duration, size and
 * result, and reports it. If no account was known at the begin, the record waits in `parked_`
 * until `SetUIN`. Nothing here locks, so the calls belong on one thread. Calls by command number
 * need `Startup` first, as the lookup finds nothing while the service is off.
 */
#include "hall/monitor/MonitorService.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"

namespace Monitor {
namespace {

struct Event {
    int command;
    const char* name;
};
constexpr Event kEvents[] = {
    {10401, "GetAppDirStuff_10401"}, {6100, "RecommendRoom_6100"}, {7601, "BookRout_7601"},
    {15801, "LoginMainSvr_15801"},   {15802, "Logout_15802"},      {15803, "SitDown_15803"},
    {15810, "StartGame_15810"},      {15804, "StandUp_15804"},     {2052, "QueryLockInfo_2052"},
    {2053, "Unlock_2053"},
};

// Milliseconds of uptime. The comparison is strict: a request 15,000 old can still be answered,
// one of 15,001 is dropped.
constexpr std::uint64_t kReplyTime = 15'000;
// Caps the answer's detail alone; the request's own message in front of it is not shortened.
constexpr std::size_t kLongestDetail = 2047;

}  // namespace

void CMonitorService::Startup(const CMonitorConfig& config) {
    adapter_.SetAppID(config.appId);
    adapter_.SetQUA(config.qua);
    adapter_.SetBuildVersion(config.buildVersion);
    adapter_.SetReleaseVersion(config.releaseVersion);
    adapter_.SetDevice(config.device);
    adapter_.SetDeviceInfo(config.deviceInfo);
    adapter_.SetSampleRate(config.sampleRate);
    adapter_.SetCountLimited(config.countLimit);
    adapter_.SetReportInterval(config.reportInterval);
    // Must follow `SetSampleRate`: in a test the adapter sends a rate of 1 after the configured
    // 20, and the later one has to stand.
    adapter_.EnableTest(config.isTest);
    isOn_ = true;
}

// Open and parked records are dropped unreported. The account and the report switch stay as they
// were for a later `Startup`.
void CMonitorService::Shutdown() {
    isOn_ = false;
    open_.clear();
    parked_.clear();
}

void CMonitorService::SetUIN(std::uint32_t uin, MonitorAccountType type) {
    constexpr std::int64_t kOpenIds = 10'000;  // how the makers tell these accounts from the others
    // Widened before multiplying, since the product can exceed 32 bits. Account 7 becomes 70000 as
    // OpenId and stays 7 as ZankPc. Requests already open keep the number they began with.
    uin_ = std::int64_t(uin) * (type == MonitorAccountType::OpenId ? kOpenIds : 1);
    // The exchange empties `parked_` at once, so a second login finds nothing to report twice.
    // With reports off, the records are dropped here.
    for (MonitorRecord& record : std::exchange(parked_, {})) {
        record.uin = uin;
        if (reports_) adapter_.ReportData(record);
    }
}

// The result points to a string literal, so it stays valid after `Shutdown`.
const char* CMonitorService::LookupEventTable(int command) const {
    const auto event = std::ranges::find(kEvents, command, &Event::command);
    return isOn_ && event != std::end(kEvents) ? event->name : nullptr;
}

bool CMonitorService::BeginMonitorEvent(int command, Request request) {
    const char* name = LookupEventTable(command);
    return name && BeginMonitorEvent(std::string(name), std::move(request));
}

bool CMonitorService::BeginMonitorEvent(const std::string& name, Request request) {
    forgetUnanswered();
    // Appending keeps the list ordered by age, which the search in `EndMonitorEvent` relies on.
    // One name may be open several times.
    open_.push_back({{.uin = uin_,
                      .event = name,
                      .sequence = std::int32_t(request.sequence),
                      .apn = std::move(request.apn),
                      .requestSize = request.requestSize,
                      .ip = std::move(request.ip),
                      .port = request.port,
                      .message = std::move(request.message)},
                     clocks::uptime()});
    return true;
}

bool CMonitorService::EndMonitorEvent(int command, std::int32_t responseSize, std::int32_t result,
                                      std::string_view detail) {
    const char* name = LookupEventTable(command);
    return name && EndMonitorEvent(std::string(name), responseSize, result, detail);
}

bool CMonitorService::EndMonitorEvent(const std::string& name, std::int32_t responseSize, std::int32_t result,
                                      std::string_view detail) {
    forgetUnanswered();
    // Takes the first match and does not compare sequences. With two of a name begun at 0 and 100
    // ms, an answer at 150 ends the first with a cost of 150.
    const auto task =
        std::ranges::find(open_, name, [](const CMonitorTask& open) { return open.record.event; });
    if (task == open_.end()) return false;
    MonitorRecord record = std::move(task->record);
    record.cost = std::int32_t(clocks::uptime() - task->begun);
    record.responseSize = responseSize;
    record.errorCode = result;
    record.message += detail.substr(0, kLongestDetail);
    open_.erase(task);
    // The account is that of the begin, so 0 means the request left before a login. It still
    // counts as ended, but is not logged.
    if (record.uin == 0) {
        parked_.push_back(std::move(record));
        return true;
    }
    hall::log(hall::LogLevel::Trace, "ZelSDK",
              "Monitor [End] UIN:" + std::to_string(record.uin) + ", IP:" + record.ip +
                  ", Port:" + std::to_string(record.port) + ", Command:" + record.event +
                  ", nErrCode:" + std::to_string(result) + ", Detail:" + record.messageForLog());
    if (reports_) adapter_.ReportData(record);
    return true;
}

// Or the next answer would be taken for theirs.
void CMonitorService::forgetUnanswered() {
    std::erase_if(
        open_, [now = clocks::uptime()](const CMonitorTask& task) { return now - task.begun > kReplyTime; });
}

CMonitorService& GetMonitorServiceInstance() {
    static CMonitorService service;
    return service;
}

// Without a prefix the service is never started here, so lookups by command keep giving null.
// Settings not named below keep the defaults of `CMonitorConfig`.
void InitKRBStatisticReport(bool isTest, std::int32_t appId, std::optional<std::string> quaPrefix) {
    if (!quaPrefix) return;
    const auto* system = GetSystemFactoryInstance()->GetSystemAPI();
    const std::string version = system->GetGameVersionString(), device = system->GetDeviceName();
    CMonitorConfig config{.appId = appId,
                          .qua = *quaPrefix + version,
                          .releaseVersion = *quaPrefix + version,
                          .buildVersion = version,
                          .device = device,
                          .deviceInfo = device + "_" + system->GetSystemVersionString()};
    if (isTest) {
        config.isTest = true;
        config.countLimit = 1;
        config.reportInterval = 1000;
    }
    GetMonitorServiceInstance().Startup(config);
}

}  // namespace Monitor
