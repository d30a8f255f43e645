/*
 * Gathers statistics records in a short queue and sends them to the statistics server over a link
 * of its own. Login and room events set times in moments_, from which the records are made;
 * StartSendReportInfo then reads the settings and tries to send, at once and every minute. A try
 * either sends some of the records or opens the connection, whose success leads to the next try.
 * What still waits goes to storage when the app is interrupted or the hall ends, and comes back on
 * return or at the next start.
 */
#include "hall/stats/reports/StatisticInfoCollector.h"

#include "clocks/Clocks.h"
#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/stats/reports/StatisticInfoStorage.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

constexpr std::size_t kMostPending = 12;
constexpr auto kRetry = 60s, kConnectTime = 10s;

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "ZelSDK", text);
}

// Writes one log line for each entry, such as Int[0]:87.
void TraceStatisticInfo(const tagStatisticInfo& info) {
    const auto list = [](const char* name, const auto& entries, const auto& text) {
        for (std::size_t i = 0; i < entries.size(); ++i)
            note(name + ("[" + std::to_string(i)) + "]:" + text(entries[i]));
    };
    note("====== Statistic info detail begin ======");
    note("ID:" + std::to_string(info.reportId));
    note("IntNum: " + std::to_string(info.integers.size()));
    list("Int", info.integers, [](std::int32_t integer) { return std::to_string(integer); });
    note("StringNum: " + std::to_string(info.strings.size()));
    list("Str", info.strings, [](const std::string& text) { return text; });
    note("====== Statistic info detail end   ======");
}

}  // namespace

CStatisticInfoCollector::CStatisticInfoCollector(CTamboHallImp& hall)
    : hall_(hall), link_(hall), start_(clocks::uptime()) {
    heard_.push_back(hall.part<CGameLogin>().AddEventHandler(this));
    heard_.push_back(link_.AddEventHandler(this));
    ReadDumpStatisticInfo();
}

void CStatisticInfoCollector::end() {
    DumpStatisticUnreportInfo();
    link_.Unitialize();
}

// --- What happens

bool& CStatisticInfoCollector::IsLaunchTold() {
    static bool isTold = false;
    return isTold;
}

void CStatisticInfoCollector::OnAuthBegin() {
    moments_.login = {clocks::uptime()};
    // The flag is set before the launch type is asked, so the question is put once in a process,
    // whatever the answer; a second hall in the same process does not repeat it.
    if (!std::exchange(IsLaunchTold(), true) &&
        GetSystemFactoryInstance()->GetSystemAPI()->GetLaunchType() == 1)
        ReportStatisticInfo(STATISTIC_HALL_CHID);
}

void CStatisticInfoCollector::OnLoginAccepted() {
    if (moments_.login.begin == 0) return;  // a host has checked the account, and nobody knows since when
    moments_.login.end = clocks::uptime();
    moments_.isLoginMarked = hall_.part<CGameLogin>().GetAuthFlag();
    // Both records are queued before sending starts, so they can share a message. The times are
    // cleared only after that, and a later acceptance without OnAuthBegin then reports nothing.
    for (const auto kind : {STATISTIC_LOGIN, STATISTIC_MARKET_CHANNEL})
        ReportStatisticInfo(MakeGameStatisticInfo(hall_, kind, moments_));
    StartSendReportInfo();
    moments_.login = {};
}

void CStatisticInfoCollector::OnBeginEnterRoom() {
    moments_.roomEntry = {clocks::uptime()};
}

void CStatisticInfoCollector::OnEndEnterRoom(bool success) {
    moments_.roomEntry.end = clocks::uptime();
    moments_.hasEnteredRoom = success;
    // Without OnBeginEnterRoom the begin is 0 and there is no duration to tell; the moments are
    // reset all the same.
    if (moments_.roomEntry.begin != 0) {
        ReportStatisticInfo(MakeGameStatisticInfo(hall_, STATISTIC_ENTER_ROOM, moments_));
        StartSendReportInfo();
    }
    moments_.roomEntry = {};
    moments_.hasEnteredRoom = false;
}

void CStatisticInfoCollector::OnEnterInterrupt() {
    ++moments_.interrupts;
    // Records that were stored leave pending_, and OnLeaveInterrupt reads them back from a file
    // that reading empties, so a record is not kept in both places.
    DumpStatisticUnreportInfo();
}

void CStatisticInfoCollector::OnLeaveInterrupt() {
    ReadDumpStatisticInfo();
}

// --- Records that wait

void CStatisticInfoCollector::ReportStatisticInfo(std::int32_t kind) {
    constexpr std::int32_t kFirst = 20001, kLast = 22000;
    if (kind < kFirst || kind > kLast) return;
    tagStatisticInfo info = MakeGameStatisticInfo(hall_, kind, moments_);
    info.firstTime = start_;
    info.secondTime = std::uint32_t(clocks::seconds());
    TraceStatisticInfo(info);
    queue(std::move(info));
    StartSendReportInfo();
}

bool CStatisticInfoCollector::ReportStatisticInfo(tagStatisticInfo info) {
    if (config_ && !config_->wants(info.reportId)) {
        note("ReportID:" + std::to_string(info.reportId) + " Not in ReportList");
        return false;
    }
    queue(std::move(info));
    return true;
}

void CStatisticInfoCollector::queue(tagStatisticInfo info) {
    // Shortened here because storage refuses to read back a record beyond the limits. A thirteenth
    // record then pushes out the oldest.
    info.cutToLimits();
    pending_.push_back(std::move(info));
    if (pending_.size() > kMostPending) pending_.pop_front();
}

void CStatisticInfoCollector::DumpStatisticUnreportInfo() {
    note("DumpStatisticUnreportInfo Num:" + std::to_string(pending_.size()));
    std::vector<tagStatisticInfo> kept(pending_.begin(), pending_.end());
    if (kept.size() > CStatisticInfoStorage::kMostRecords) {
        // Turned round so that resize cuts off the oldest: when seven fit, records 1 to 12 are
        // stored as 12 down to 6. A list that fits keeps its order, oldest first.
        std::ranges::reverse(kept);  // the newest
        kept.resize(CStatisticInfoStorage::kMostRecords);
    }
    // Only a successful write empties the queue. With nothing to write, or no usable key, the
    // result is false and pending_ stays as it is.
    if (CStatisticInfoStorage().WriteStatisticInfo(lastUin_, kept)) pending_.clear();
}

void CStatisticInfoCollector::ReadDumpStatisticInfo() {
    for (tagStatisticInfo& info : CStatisticInfoStorage().ReadStatisticInfo()) queue(std::move(info));
    note("ReadDumpStatisticInfo Num:" + std::to_string(pending_.size()));
}

// --- The way to the server

void CStatisticInfoCollector::StartSendReportInfo() {
    // Made anew on each call. ConnectToStatisticServer uses config_ without a check and depends on
    // this having run first.
    config_.emplace(hall_.GetGameID());
    sendOrConnect();
    retry_.every(kRetry, [this] { sendOrConnect(); });
}

void CStatisticInfoCollector::sendOrConnect() {
    if (pending_.empty()) return;
    if (link_.IsBaseProtocolValid())
        SendStatisticInfo();
    else
        ConnectToStatisticServer();
}

void CStatisticInfoCollector::SendStatisticInfo() {
    const std::size_t count = std::min(pending_.size(), tagStatisticInfoCollection::kMostRecords);
    const auto end = pending_.begin() + std::ptrdiff_t(count);
    lastUin_ = hall_.GetUIN();
    // The records go only when the message was taken; otherwise they keep their places for the
    // next try. Of nine, six go now and three later. Nothing may be queued in between, as
    // push_back on a deque makes the iterator end invalid.
    if (reports_.ReportStatisticInfoToServer(
            {lastUin_, std::uint32_t(clocks::uptime()), {pending_.begin(), end}}))
        pending_.erase(pending_.begin(), end);
}

void CStatisticInfoCollector::ConnectToStatisticServer() {
    if (connecting_.isArmed()) return;
    if (!server_) server_ = config_->pickServer();
    if (!server_) return;
    note("Connect Bill Svr IP:" + server_->host + " Port:" + std::to_string(server_->port));
    // The timer does nothing when it fires; being armed is its whole use. A server that does not
    // answer thus holds back new attempts for 10 seconds, less than the 60 between retries. It is
    // armed before the call, because OnConnConnected stops it.
    connecting_.once(kConnectTime, [] {});
    if (!link_.ConnectToServer(server_->host, server_->port)) OnConnConnected(false, 0);
}

void CStatisticInfoCollector::OnConnConnected(bool success, int /*error*/) {
    note(success ? "Connect BillSvr Succ" : "Connect BillSvr Failed");
    connecting_.stop();
    // Sends at once what the connection was made for, instead of waiting for the next retry.
    if (success) return sendOrConnect();
    server_.reset();  // the next attempt may find another one
}

// Nothing is reset here: the next try finds the link invalid and, if records wait, connects again
// to the same server_.
void CStatisticInfoCollector::OnConnDisConnect() {
    note("BillSvr DisConnect");
}

}  // namespace SorvGame
