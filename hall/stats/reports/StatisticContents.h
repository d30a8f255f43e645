// What each kind of statistics record says.
#pragma once

#include "hall/core/TamboHall.h"
#include "hall/stats/reports/StatisticInfo.h"

namespace SorvGame {

enum StatisticKind : std::int32_t {
    STATISTIC_LOGIN = 20002,
    STATISTIC_ENTER_ROOM = 20003,
    STATISTIC_OPTIMIZATION = 20004,  // how often the line was lost, and the app left
    STATISTIC_IN_GAME = 20005,
    STATISTIC_MARKET_CHANNEL = 20006,
    STATISTIC_HALL_CHID = 20009,  // the hall's own app has launched the game
};

// What the collector has seen happen.
struct StatisticMoments {
    struct Period {
        std::uint64_t begin = 0, end = 0;  // by the uptime; 0: not under way
        bool isBackwards() const { return std::int32_t(end - begin) < 0; }
        std::int32_t duration() const { return std::int32_t(end - begin) + (isBackwards() ? 65536 : 0); }
    };
    Period login{};
    bool isLoginMarked = false;  // CGameLogin::OnAuthSuccess
    Period roomEntry{};
    bool hasEnteredRoom = false;
    std::int32_t interrupts = 0, reconnects = 0;
};

// Others of the kinds 20001 to 22000 have no contents. The one of the market channel tells what has changed since it was
// made last.
tagStatisticInfo MakeGameStatisticInfo(const CTamboHallImp& hall, std::int32_t kind,
                                       const StatisticMoments& moments);

// Whether the last report of the market channel, of which this file knows, came from an older version of the game.
bool CheckUpgradeInstall(const std::string& path);

}  // namespace SorvGame
