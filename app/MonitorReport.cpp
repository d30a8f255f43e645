/*
 * Puts a backend of its own in front of the one that host uses. It answers a single class: each
 * ReportData call becomes a JSON object that is posted at once, the setters are accepted without
 * effect, and calls to other classes go on to the backend behind. reportRequestsTo installs it and
 * starts the monitor; called again, it first stops the monitor and takes the old one out. The
 * file-wide pointer holds the report that is installed, if there is one.
 */
#include "app/MonitorReport.h"

#include <json/value.h>

#include "engine/base/Ref.h"
#include "engine/media/Http.h"
#include "hall/monitor/MonitorService.h"
#include "host/FunctionTable.h"

namespace app {
namespace {

constexpr std::string_view kClass = "com/zankgame/SorvSDK/MonitorReport";

// Stands before the others behind the seam, and leaves them all but that class.
class MonitorReport : public host::Backend {
public:
    MonitorReport(std::shared_ptr<host::Backend> others, std::string address)
        : others(std::move(others)), address_(std::move(address)) {
        // The function may hold this, because own_ is a member and ends with the object.
        own_.add(
            kClass, "ReportData",
            [this](const std::string& event, std::int32_t sequence, std::int32_t errorCode,
                   const std::string& apn, std::int32_t cost, std::int32_t requestSize,
                   std::int32_t responseSize, const std::string& sdk, const std::string& ip,
                   std::int32_t port, const std::string& message, std::int32_t isTest, std::int64_t uin) {
                Json::Value record;
                const std::pair<const char*, Json::Value> fields[] = {{"event", event},
                                                                      {"seq", sequence},
                                                                      {"errcode", errorCode},
                                                                      {"apn", apn},
                                                                      {"cost", cost},
                                                                      {"reqsize", requestSize},
                                                                      {"rspsize", responseSize},
                                                                      {"sdk", sdk},
                                                                      {"ip", ip},
                                                                      {"port", port},
                                                                      {"msg", message},
                                                                      {"test", isTest},
                                                                      {"uin", Json::Int64(uin)}};
                for (const auto& [name, value] : fields) record[name] = value;
                send(record);
            });
        // These have to be listed although they do nothing: call() never passes this class on, so
        // the others can't answer for it.
        for (const char* setting : {"SetAppID", "SetSampleRate", "SetCountLimited"})
            own_.add(kClass, setting, [](std::int32_t) {});
        for (const char* setting : {"SetQUA", "SetReleaseVersion", "SetBuildVersion"})
            own_.add(kClass, setting, [](const std::string&) {});
        own_.add(kClass, "SetReportInterval", [](std::int64_t) {});
        own_.add(kClass, "CreateReportInstance", [] {});
    }

    std::optional<host::Value> call(const host::Method& method,
                                    std::span<const host::Value> arguments) override {
        if (method.owner == kClass) return own_.call(method, arguments);
        // There may have been no backend before this one; then a call to another class has no
        // answer.
        return others ? others->call(method, arguments) : std::nullopt;
    }

    // Public because reportRequestsTo puts it back when the report is taken out.
    const std::shared_ptr<host::Backend> others;

private:
    void send(const Json::Value& record) {
        // The answer is dropped unread, so a record that doesn't arrive is not sent again.
        engine::http().send(
            {.method = engine::HttpRequest::Post, .url = address_, .body = record.toStyledString()},
            &waiting_, [](const engine::HttpResponse&) {});
    }

    const std::string address_;
    host::FunctionTable own_;
    engine::Ref waiting_;
};

std::shared_ptr<MonitorReport> report;

}  // namespace

void reportRequestsTo(const std::string& address) {
    // The pointer is emptied at once, so a second call with an empty address finds nothing to
    // undo, while the local copy keeps the report alive until it has been taken out.
    if (const auto before = std::exchange(report, nullptr)) {
        Monitor::GetMonitorServiceInstance().Shutdown();
        // host::use returns the backend that it replaces, and only by this exchange does it show
        // who stood in front.
        const auto now = host::use(before->others);
        if (now != before) host::use(now);  // somebody else stands there meanwhile
    }
    if (address.empty()) return;
    // Taking out the present backend and handing it over as the one behind is a single step; it
    // may be null.
    report = std::make_shared<MonitorReport>(host::use(nullptr), address);
    host::use(report);
    // Comes last, so that calls on kClass find the report already in place.
    Monitor::InitKRBStatisticReport(true, 87, "V1_AND_ZOZUV_");
}

}  // namespace app
