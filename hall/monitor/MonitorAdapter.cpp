/*
 * Hands the settings and reports of the monitor to a Java class and logs each step. Setters and
 * ReportData() go through call(), getters through ask(); both write a start line and a result line
 * to the device log, while note() writes to the hall's own log. The values live on the Java side,
 * and a getter asks for them anew each time. Only the test flag is kept here, to travel with each
 * report.
 */
#include "hall/monitor/MonitorAdapter.h"

#include "hall/log/Log.h"
#include "host/DeviceLog.h"
#include "host/Host.h"

namespace Monitor {
namespace {

constexpr std::string_view kClass = "com/zankgame/SorvSDK/MonitorReport";
constexpr const char* kSdkVersion = "1.0.0";

void tell(const std::string& text) {
    host::print(host::Priority::info, "MonitorJni", "call java " + text);
}
void note(const std::string& text) {
    hall::log(hall::LogLevel::Trace, "ZelSDK", text);
}

// How the log calls a method once it has ended.
std::string nameOf(const std::string& method) {
    // SetAppID(87) logs "SetAppIDJNI start" and then "SetAppID:87", while SetQUA ends with
    // "SetQUAJNI:" and the name.
    return method.ends_with("AppID") || method.ends_with("CountLimited") ? method : method + "JNI";
}

template <class... Arguments>
void call(const std::string& method, const std::string& told, const Arguments&... arguments) {
    // The second line shows told if the call went through and " error" if not. The caller learns
    // nothing of a failure.
    tell(method + "JNI start");
    tell(nameOf(method) + (host::call(kClass, method, arguments...) ? told : " error"));
}

template <class Value>
Value ask(const std::string& method) {
    tell(method + "JNI start");
    const auto answer = host::call<Value>(kClass, method);
    tell(nameOf(method) + (answer ? "" : " error"));
    // A failed call gives 0 or an empty text, which the caller can't tell from a real answer; only
    // the log shows the error.
    return answer.value_or(Value());
}

}  // namespace

std::string MonitorRecord::messageForLog() const {
    // Cuts out what lies from "OpenID:" up to the next "AccountType:", so "a OpenID:x
    // AccountType:2" becomes "a AccountType:2". If the first is missing, account is npos, the
    // second search finds nothing either, and the message comes back whole.
    const std::size_t account = message.find("OpenID:"), next = message.find("AccountType:", account);
    return next == message.npos ? message : message.substr(0, account) + message.substr(next);
}

CMonitorAdapter::CMonitorAdapter() {
    tell(host::call(kClass, "CreateReportInstance") ? "CreateReportInstance" : "CreateReportInstance error");
    note("CMonitorAadapter::CMonitorAdapter");
}

void CMonitorAdapter::SetAppID(std::int32_t id) {
    call("SetAppID", ":" + std::to_string(id), id);
    note("nAppID = " + std::to_string(id));
}
void CMonitorAdapter::SetQUA(const std::string& name) {
    call("SetQUA", ":" + name, name);
    note("QUA = " + name);
}
void CMonitorAdapter::SetReleaseVersion(const std::string& version) {
    call("SetReleaseVersion", ":" + version, version);
    note("Release version = " + version);
}
void CMonitorAdapter::SetBuildVersion(const std::string& version) {
    call("SetBuildVersion", ":" + version, version);
    note("Build version = " + version);
}
// The device and its info are only logged; neither reaches the Java class.
void CMonitorAdapter::SetDevice(const std::string& device) {
    note("Device = " + device);
}
void CMonitorAdapter::SetDeviceInfo(const std::string& info) {
    note("Device Info = " + info);
}
void CMonitorAdapter::SetReportInterval(std::int32_t milliseconds) {
    // The interval goes over as a 64-bit number, though GetReportInterval() asks for a 32-bit one.
    call("SetReportInterval", ":" + std::to_string(milliseconds), std::int64_t(milliseconds));
    note("Report interval = " + std::to_string(milliseconds));
}
void CMonitorAdapter::SetSampleRate(std::int32_t rate) {
    call("SetSampleRate", ":" + std::to_string(rate), rate);
    note("Sample rate = " + std::to_string(rate));
}
void CMonitorAdapter::SetCountLimited(std::int32_t count) {
    call("SetCountLimited", ":" + std::to_string(count), count);
    note("Count limited = " + std::to_string(count));
}
void CMonitorAdapter::EnableTest(bool isTest) {
    isTest_ = isTest;
    // Test mode sets the sample rate to 1. Leaving it does not bring back the earlier rate; the
    // caller has to set that again.
    if (isTest) SetSampleRate(1);
    note("enable = " + std::to_string(isTest));
}

std::int32_t CMonitorAdapter::GetAppID() const {
    return ask<std::int32_t>("GetAppID");
}
std::string CMonitorAdapter::GetQUA() const {
    return ask<std::string>("GetQUA");
}
std::string CMonitorAdapter::GetReleaseVersion() const {
    return ask<std::string>("GetReleaseVersion");
}
std::string CMonitorAdapter::GetBuildVersion() const {
    return ask<std::string>("GetBuildVersion");
}
std::int32_t CMonitorAdapter::GetReportInterval() const {
    return ask<std::int32_t>("GetReportInterval");
}
std::int32_t CMonitorAdapter::GetSampleRate() const {
    return ask<std::int32_t>("GetSampleRate");
}
std::int32_t CMonitorAdapter::GetCountLimited() const {
    return ask<std::int32_t>("GetCountLimited");
}

void CMonitorAdapter::ReportData(const MonitorRecord& record) {
    // The names are bound by position, so they must follow the order and number of the fields in
    // MonitorRecord.
    const auto& [uin, event, sequence, errorCode, apn, cost, requestSize, responseSize, ip, port, message] =
        record;
    // The shortened message is for the log alone; the report below carries the full one.
    const std::string logged = record.messageForLog();
    const std::pair<const char*, std::string> fields[] = {
        {"uin", std::to_string(uin)},
        {"event", event},
        {"seq", std::to_string(sequence)},
        {"errcode", std::to_string(errorCode)},
        {"apn", apn},
        {"cost", std::to_string(cost)},
        {"\t\t\t\t\t   reqsize", std::to_string(requestSize)},
        {"rspsize", std::to_string(responseSize)},
        {"sdk", kSdkVersion},
        {"ip", ip},
        {"port", std::to_string(port)},
        {"msg", logged},
        {"test", std::to_string(isTest_)}};
    std::string line;
    // The inner brackets make a string of " = " and the value first, as name is a plain pointer
    // and could not be added to a literal.
    for (const auto& [name, value] : fields) line += (line.empty() ? "" : ", ") + (name + (" = " + value));
    note(line);
    // The order differs from the logged line: uin goes last instead of first, and the test flag
    // goes as a 32-bit number just before it. The told text is empty, as the fields have been
    // logged above.
    call("ReportData", "", event, sequence, errorCode, apn, cost, requestSize, responseSize, kSdkVersion, ip,
         port, message, std::int32_t(isTest_), uin);
}

}  // namespace Monitor
