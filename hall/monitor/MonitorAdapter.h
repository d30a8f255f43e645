// The monitor's way out: the app's Java class MonitorReport, which collects the records, and sends a sample of them now and
// then. Where there is no such class, nothing is kept.
#pragma once

#include <cstdint>
#include <string>

namespace Monitor {

struct MonitorRecord {
    std::int64_t uin = 0;
    std::string event{};
    std::int32_t sequence = 0, errorCode = 0;
    std::string apn{};                                         // kind of network
    std::int32_t cost = 0, requestSize = 0, responseSize = 0;  // milliseconds, bytes
    std::string ip{};
    std::int32_t port = 0;
    std::string message{};

    // The account goes to the makers with the record, and into no log.
    std::string messageForLog() const;
};

class CMonitorAdapter {
public:
    CMonitorAdapter();

    void SetAppID(std::int32_t id);
    void SetQUA(const std::string& name);
    void SetReleaseVersion(const std::string& version);
    void SetBuildVersion(const std::string& version);
    void SetDevice(const std::string& device);
    void SetDeviceInfo(const std::string& info);
    void SetReportInterval(std::int32_t milliseconds);
    void SetSampleRate(std::int32_t rate);
    void SetCountLimited(std::int32_t count);
    void EnableTest(bool isTest);  // every record counts

    // What the class has; 0 or empty without it.
    std::int32_t GetAppID() const;
    std::string GetQUA() const;
    std::string GetReleaseVersion() const;
    std::string GetBuildVersion() const;
    std::int32_t GetReportInterval() const;
    std::int32_t GetSampleRate() const;
    std::int32_t GetCountLimited() const;

    void ReportData(const MonitorRecord& record);

private:
    bool isTest_ = false;
};

}  // namespace Monitor
