// What a score is worth, for lists that tell nothing but scores. A player's own level comes from the servers
// (PlayerModel.h).
//
//     ScoreLevels::getLevelByScore(33)                 // 3
//     ScoreLevels::getLevelTextFromScore(120)          // "上士"
#pragma once

#include <cstdint>
#include <string>

namespace game {

struct ScoreLevels {
    // --- Levels 1 to 95, each of which takes more points than the one before
    static int getLevelByScore(std::int64_t score);
    static int getDifferenceBetweenNextLevel(int level);  // the points to pass from it; 0: nothing follows
    static void setPlayerExpAndLevel(std::int64_t exp);   // the player himself has earned so many points more

    // --- Military ranks 0 to 17
    static int getLevelNumFromScore(std::int64_t score);
    static int getScoreGapFromLevelNum(int rank);  // the lowest score of the rank; 0 when there is none
    static std::string getLevelNameByIndex(int rank);
    static std::string getLevelTextFromScore(std::int64_t score) {
        return getLevelNameByIndex(getLevelNumFromScore(score));
    }
};

}  // namespace game
