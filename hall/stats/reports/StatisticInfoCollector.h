// Tells the makers' statistics server how the hall is used: logins, room entries, where the game came from. What cannot
// be sent waits, and what still waits when the hall ends is stored for the next start.
//
// It hears of logins itself. Of rooms it is told:
//
//     auto& statistics = hall.part<CStatisticInfoCollector>();
//     statistics.OnBeginEnterRoom();
//     statistics.OnEndEnterRoom(true);
//
// Its link is one of its own, and is made only when there is something to tell and a server that wants to know
// (StatisticsConfig.h).
#pragma once

#include <deque>

#include "hall/core/login/GameLogin.h"
#include "hall/core/timers/Timers.h"
#include "hall/protocol/BaseProtocolHandlerImp.h"
#include "hall/protocol/Request.h"
#include "hall/stats/reports/StatisticContents.h"
#include "hall/stats/reports/StatisticsConfig.h"

namespace SorvGame {

class CReportedStatisticInfoProtocolHandler final : public Request<1001, 6, tagStatisticInfoCollection> {
public:
    using Request::Request;
    bool ReportStatisticInfoToServer(const tagStatisticInfoCollection& message) { return ask(message, 1); }
    bool ReportStatisticBufferToServer(const tagStatisticBufferCollection& message) {
        CEncodeHelper body;
        message.write(body);
        return send({.shMsgID = 1001, .service = 6, .secondWord = 1}, body);
    }
};

class COSSStdReportedStatisticInfoProtocolHandler final : public Request<1003, 6, OssStdSendStatisticInfo> {
public:
    using Request::Request;
    bool ReportStatisticInfoToServer(const OssStdSendStatisticInfo& message) { return ask(message, 1); }
};

class CStatisticInfoCollector final : public HallPart, IGameLoginEvent, IBaseProtocolHandlerEvent {
public:
    explicit CStatisticInfoCollector(CTamboHallImp& hall);
    void end() override;

    void OnBeginEnterRoom();
    void OnEndEnterRoom(bool success);
    void OnBeginReconnecting() { ++moments_.reconnects; }
    // The app goes to the background, and may not come back.
    void OnEnterInterrupt();
    void OnLeaveInterrupt();

    // Tells that something of this kind has happened now (StatisticContents.h).
    void ReportStatisticInfo(std::int32_t kind);
    // Puts a record among those that wait. False when the server does not want its kind.
    bool ReportStatisticInfo(tagStatisticInfo info);
    void StartSendReportInfo();
    // At once or not at all: nobody keeps these.
    bool SendOSSStdStatisticInfo(const OssStdSendStatisticInfo& report) {
        return ossReports_.ReportStatisticInfoToServer(report);
    }

    // Whether the makers know how this process was launched; for tests to forget.
    static bool& IsLaunchTold();

private:
    void OnAuthBegin() override;
    void OnLoginAccepted() override;
    void OnLoginRefused() override { moments_.login = {}; }
    void OnConnConnected(bool success, int error) override;
    void OnConnDisConnect() override;

    void queue(tagStatisticInfo info);
    void sendOrConnect();
    void SendStatisticInfo();
    void ConnectToStatisticServer();
    void DumpStatisticUnreportInfo();
    void ReadDumpStatisticInfo();

    CTamboHallImp& hall_;
    CBaseProtocolHandlerImp link_;
    CReportedStatisticInfoProtocolHandler reports_{link_};
    COSSStdReportedStatisticInfoProtocolHandler ossReports_{link_};
    Timer retry_;
    Timer connecting_;                        // armed while a connection is under way
    std::optional<StatisticsConfig> config_;  // none before the first sending: every kind is kept
    std::optional<ServerAddress> server_;
    std::deque<tagStatisticInfo> pending_;  // oldest first
    StatisticMoments moments_;
    const std::uint32_t start_;
    std::uint32_t lastUin_ = 0;  // in whose name records were sent
};

}  // namespace SorvGame
