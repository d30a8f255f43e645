// The statistics server: keeps what clients report of their use, and never answers.
//
//     EXPECT_EQ(server.statistics.reports.back().kind, 20003);      // a room was entered
#pragma once

#include "localserver/Commands.h"
#include "localserver/login/Logins.h"

namespace localserver {

class StatisticsServer {
public:
    static constexpr std::int32_t kWanted[] = {20002, 20003, 20004, 20005, 20006, 20009};

    explicit StatisticsServer(const Logins& logins);

    FrameServer frames;

    struct Report {
        std::uint32_t uin;
        std::int32_t kind;
        std::vector<std::int32_t> integers{};
        std::vector<std::string> strings{};
    };
    std::vector<Report> reports;
    std::vector<std::uint32_t> sizes;  // how many each message brought

private:
    void take(SorvGame::BytesView body, const FrameServer::Request& request);

    Commands commands_{frames};
};

}  // namespace localserver
