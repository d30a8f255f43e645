// What the servers keep of the games that a player has played. It travels on as one piece, to hosts too.
#pragma once

#include <cstdint>

namespace game {

struct PlayRecord {
    std::int32_t iTotalGame = 0, iWinGame = 0, iLostGame = 0, iEqualGame = 0;
    std::int32_t iFFQTotalGame = 0, iFFQWinGame = 0, iFFQLostGame = 0, iFFQEqualGame = 0;  // the flip variant
    std::int32_t iNewbieTaskFinishedTime = 0, iNewbieTaskFlag = 0;  // tasks of the first days
    std::uint32_t dwLastFirstWinTime = 0;
    std::int32_t iJQMilitaryRankScore = 0, iFFQMilitaryRankScore = 0;
};

}  // namespace game
